#pragma once

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// A player at home who asks the server for his alliance, and what he is told.
struct AllianceCalls : StartedGame {
  Engine::Ref<AllianceServiceOnline> Alliance;
  std::string Told;  // to the caller
  int32_t Popups = 0;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Alliance = Service<AllianceServiceOnline>();
    Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>([this](const auto&) { ++Popups; });
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([this](const auto&) { ++Popups; });
  }
  template <class T>
  static Engine::Ref<T> Service() {
    return Locator().Resolve<ClientServices>()->Get<T>();
  }
  Engine::Callback<void()> Tells(const char* text) {
    return [this, text] { Told += text; };
  }
  std::string Answer() {
    App->FramesUntil([&] { return !Told.empty(); }, 500);
    return std::exchange(Told, "");
  }
  void Found(const char* name) {
    Alliance->CreateAlliance("alliance", "recipe_alliance", {.Name = name}, Tells("done"), Tells("refused"));
    ASSERT_EQ(Answer(), "done");
  }
};

}  // namespace Quib
