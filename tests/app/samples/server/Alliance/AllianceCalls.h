#pragma once

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {

// A player at home who sends requests about alliances. Keeps the results and counts the popups.
struct AllianceCalls : ServiceCallGame {
  Engine::Ref<AllianceServiceOnline> Alliance;
  int32_t Popups = 0;

  void SetUp() override {
    ServiceCallGame::SetUp();
    Alliance = Service<AllianceServiceOnline>();
    Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>([this](const auto&) { ++Popups; });
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([this](const auto&) { ++Popups; });
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const auto&, const std::string& state, const auto&...) { Popups += state == "ALLIANCE_ERROR"; });
  }
  void CreateAlliance(const char* name) {
    Alliance->CreateAlliance("alliance", "recipe_alliance", {.Name = name}, MakeCallback("done"),
                             MakeCallback("refused"));
    ASSERT_EQ(AwaitCallback(), "done");
  }
};

}  // namespace Quib
