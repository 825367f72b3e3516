import type { QueryResult } from '@/data';
import { joinTexts, ListGroup, ListItem, money, QueryView, qty, SectionTitle } from '@/ui';
import type { QuoteComparison } from './purchase-requests-api';

/** The quotes that the user has chosen by hand, by the id of their line. */
export type Choices = Readonly<Record<string, string>>;

type ComparedLine = QuoteComparison['lines'][number];

/** The quote by which a line is ordered: the user's choice, else the best one. Without a price there is no choice. */
export function chosenQuote({ lineId, prices, bestQuoteId }: ComparedLine, choices: Choices) {
  const chosen = choices[lineId];
  return chosen && prices[chosen] ? chosen : bestQuoteId;
}

type QuoteComparisonSectionProps = {
  query: QueryResult<QuoteComparison>;
  /** Whether it is still to be ordered. */
  isOpen: boolean;
  choices: Choices;
  onChoose?: (lineId: string, quoteId: string) => void;
};

/** What each supplier asks for each line. */
export function QuoteComparisonSection({ query, isOpen, choices, onChoose }: QuoteComparisonSectionProps) {
  return (
    <QueryView query={query} errorTitle="Teklifler yüklenemedi.">
      {({ quotes, lines }) =>
        quotes.length > 0 && (
          <>
            <SectionTitle>Teklif karşılaştırma (₺, KDV hariç)</SectionTitle>
            {lines.map((line) => (
              <ListGroup
                key={line.lineId}
                title={joinTexts(line.description, qty(line.quantity, line.unitCode))}
                iconInset={false}
              >
                {quotes.map(({ id, supplierName }) => {
                  const price = line.prices[id];
                  const isBest = id === line.bestQuoteId;
                  return (
                    <ListItem
                      key={id}
                      title={supplierName}
                      value={price ? `${money(price)}${isBest ? ' · en uygun' : ''}` : 'fiyat yok'}
                      // What was ordered in the end stands on the orders.
                      selected={isOpen ? id === chosenQuote(line, choices) : undefined}
                      onPress={price && onChoose ? () => onChoose(line.lineId, id) : undefined}
                    />
                  );
                })}
              </ListGroup>
            ))}
          </>
        )
      }
    </QueryView>
  );
}
