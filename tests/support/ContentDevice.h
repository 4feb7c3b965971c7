#pragma once

#include <gtest/gtest.h>

#include "app/samples/game/ContentHost.h"
#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "tests/support/TestFolder.h"

namespace Quib {

// Sets the timeout for stalled downloads: short for a host that stalls on purpose, so that no test waits half a minute,
// and long for one that is only slow.
inline void BePatientWith(const LoopbackServer::Page& page) {
  ContentStallSeconds = page.Then == LoopbackServer::Fault::Stalls ? 1 : 30;
}

// The game on a device. Each instance is another start.
struct ContentDevice {
  Engine::Application App;
  QuibStaticContentManager& Content;

  ContentDevice(const std::string& folder, const std::string& host)
      : App({.Data = folder}), Content(Start(folder, host)) {}
  bool Initialize() {
    std::optional<bool> end;
    Content.InitializeStaticContentFinished.Add([&](auto&, const auto& args) { end = args.WasSuccessful; });
    Content.Initialize();
    EXPECT_TRUE(App.FramesUntil([&] { return end.has_value(); }));
    Content.InitializeStaticContentFinished.Clear();
    return end.value_or(false);
  }
  UpdateStaticContentEventArgs Update(const Client::TGetGameContentVersionConfigResponse& versions) {
    std::vector<UpdateStaticContentEventArgs> ends;
    decltype(Content.UpdateStaticContentFinished)::Listener listener = [&](auto&, const auto& args) {
      ends.push_back(args);
    };
    Content.UpdateStaticContentFinished.Add(listener);
    Content.UpdateStaticContent(versions);
    EXPECT_TRUE(App.FramesUntil([&] { return !ends.empty(); }));
    App.Frames(2);
    Content.UpdateStaticContentFinished.Remove(listener);
    EXPECT_EQ(ends.size(), 1u);
    return ends.empty() ? UpdateStaticContentEventArgs() : ends[0];
  }

 private:
  QuibStaticContentManager& Start(const std::string& folder, const std::string& host) {
    Morvent::AddFramework();
    App.Start();
    Engine::Device().ShippedFolder = folder + "/shipped";
    Engine::WebRequest::Route("https://cdn/", host + "/");
    return QuibStaticContentManager::Instance();
  }
};

}  // namespace Quib
