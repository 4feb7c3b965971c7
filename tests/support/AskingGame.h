#pragma once

#include "tests/support/StartedGame.h"

namespace Quib {

// A player at home. The test makes calls to the server one at a time, and reads which callback was called.
//   service->Leave(Tells("done"), Tells("refused"));
//   EXPECT_EQ(Answer(), "done");
struct AskingGame : StartedGame {
  std::string Told;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  Engine::Callback<void()> Tells(const char* text) {
    return [this, text] { Told += text; };
  }
  std::string Answer() {
    UntilHeard([this] { return !Told.empty(); });
    return std::exchange(Told, "");
  }
};

}  // namespace Quib
