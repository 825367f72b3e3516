package com.kelvora.recentapps

import android.os.Build
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class RecentAppsModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("RecentApps")

    AsyncFunction("showScreen") { shown: Boolean ->
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
        appContext.throwingActivity.setRecentsScreenshotEnabled(shown)
      }
    }.runOnQueue(Queues.MAIN)
  }
}
