#pragma once

#include "tests/support/StartedGame.h"

namespace Quib {

// A player at home. The test makes calls to the server one at a time, and reads which callback was called.
//   service->Leave(MakeCallback("done"), MakeCallback("refused"));
//   EXPECT_EQ(AwaitCallback(), "done");
struct ServiceCallGame : StartedGame {
  std::string CallbackLog;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  Engine::Callback<void()> MakeCallback(const char* text) {
    return [this, text] { CallbackLog += text; };
  }
  std::string AwaitCallback() {
    WaitInRealTime([this] { return !CallbackLog.empty(); });
    return std::exchange(CallbackLog, "");
  }
};

}  // namespace Quib
