#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "engine/core/Log.h"
#include "sdk/Sdk.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "tests/support/Publisher.h"

namespace Kestrix {

// The SDK in an application of its own, on a device that keeps its data between starts. `Server` has the services of the
// publisher; what it should respond at the start is set before:
//   Server.SetDataSharingConsent("true");
//   Start();
struct StartedSdk : testing::Test {
  void Start(const std::function<void()>& prepare = [] {}) {  // `prepare` runs when the device's answers can be set
    AddSdk();
    App.reset();
    App.emplace(Server.Settings());
    Server.Connect();
    prepare();
    App->Start();
    App->Frames(2);
  }
  template <class T>
  static T& Get() {
    return KestrixServiceFactory::GetService<T>();
  }
  static std::string LogText() {
    std::string text;
    for (const Engine::LogLine& line : Engine::Log::Lines()) text += line.Text + "\n";
    return text;
  }
  Publisher Server;
  std::optional<Engine::Application> App;
};

}  // namespace Kestrix
