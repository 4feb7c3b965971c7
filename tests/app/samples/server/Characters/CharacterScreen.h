#pragma once

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// A player at home who opens the screen of a character.
struct CharacterScreen : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  void Open(const std::string& character) {
    Morvent::UIManager::Instance().ChangeState("COLLECTION_STATS", character);
    Wait();
  }
  static std::shared_ptr<CharacterDataInfo> CharacterOf(const std::string& id) {
    return The<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
  // Waits until the server has responded and the screen is at rest. Closes error messages.
  template <class F>
  void UntilResting(F isPlaying) {
    WaitForResponses();
    EXPECT_TRUE(App->FramesUntil([&, frame = 0]() mutable {
      if (++frame % 20 == 0 && CanRead("OK")) Touch("OK");
      return !isPlaying() && !CanRead("OK");
    }));
    Wait(1);
  }
};

}  // namespace Quib
