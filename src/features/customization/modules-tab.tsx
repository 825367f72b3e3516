/*
 * Lets a company switch its modules on and off, or shows their state to those who may not. The
 * list in `COMPANY_MODULES` drives both views as well as the dependencies between switches. Each
 * press changes a module together with its direct relations in the form, and the save sends the
 * result as a whole.
 */
import {
  COMPANY_MODULES,
  type CompanyModuleKey,
  type CompanyModules,
  companyModulesUpdateSchema,
  DEFAULT_COMPANY_MODULES,
} from '@/domain';
import { FormScreen, Muted, Panel, Toggle, useEditForm } from '@/ui';
import { customization } from './customization-api';
import { CustomizationTab, type TabProps } from './customization-tab';

const ABOUT =
  'Kullanmadığınız modülleri kapatın; menüden kalkar ve kayıtları gizlenir. Veriler silinmez, yeniden açınca geri gelir.';

/**
 * The values are keyed by label, so two modules with the same label would collapse into one row.
 */
export const ModulesTab = ({ head }: TabProps) => (
  <CustomizationTab
    read={customization.modules.get()}
    head={head}
    about={ABOUT}
    values={(modules) =>
      Object.fromEntries(COMPANY_MODULES.map(({ key, label }) => [label, modules[key] ? 'Açık' : 'Kapalı']))
    }
  >
    {(modules) => <ModulesForm modules={modules} head={head} />}
  </CustomizationTab>
);

function ModulesForm({ modules, head }: TabProps & { modules: CompanyModules }) {
  const form = useEditForm({
    record: modules,
    query: customization.modules.get(),
    initialValues: DEFAULT_COMPANY_MODULES,
    schema: companyModulesUpdateSchema,
    submit: customization.modules.update,
    success: 'Modüller güncellendi. Kapatılan modüller menüden kalkar ve API tarafından da engellenir.',
    fallback: 'Kaydedilemedi.',
  });
  return (
    <FormScreen form={form} head={head} stayOpen saveLabel="Modülleri kaydet">
      <Muted>{ABOUT}</Muted>
      <Panel>
        {COMPANY_MODULES.map(({ key, label, description }) => (
          <Toggle
            key={key}
            label={label}
            hint={description}
            value={form.values[key]}
            onChange={(isOn) => form.setValues(switchedAlong(key, isOn))}
          />
        ))}
      </Panel>
    </FormScreen>
  );
}

/**
 * The switches that change with one: what it needs goes on with it, and what needs it goes off. What
 * these need in turn stays as it is.
 */
function switchedAlong(module: CompanyModuleKey, isOn: boolean): Partial<CompanyModules> {
  // Only one step is followed. If C requires B and B requires A, switching A off takes B along but
  // leaves C on, and switching C on brings B but not A.
  const others = isOn
    ? COMPANY_MODULES.find(({ key }) => key === module)?.requires
    : COMPANY_MODULES.filter(({ requires }) => requires.includes(module)).map(({ key }) => key);
  const switches: Partial<CompanyModules> = { [module]: isOn };
  // An unknown module has no `requires`, hence the empty fallback. Modules not named in the result
  // keep their current switch.
  for (const key of others ?? []) switches[key] = isOn;
  return switches;
}
