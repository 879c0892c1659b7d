package com.zelvan.getapps

import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class GetAppsModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("GetAppsModule")

    AsyncFunction("hasApp") { packageName: String ->
      appContext.reactContext?.packageManager?.getLaunchIntentForPackage(packageName) != null
    }
  }
}
