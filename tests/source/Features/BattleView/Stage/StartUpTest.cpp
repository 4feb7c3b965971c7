/*
 * Builds a battle of one fighter against one, gives it a director and a stage view, and checks
 * that the director gets ready when content can't be found. The test raises the initialisation
 * message itself, then lets the stage's application run.
 */
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/support/BattleStage.h"
#include "tests/support/TestBattle.h"

namespace Quib {

// None of the fighters' files exists, no region and no sound.
TEST(StartUpTest, ABattleStartsEvenIfItsContentIsMissing) {
  const auto battle = std::make_shared<Battle::BattleInstance>(
      Battle::Support::MakeBattleData({{.Id = "ann", .Skills = {Battle::Support::Strike()}}},
                                      {{.Id = "bob", .Skills = {Battle::Support::Strike()}}}, 1));
  BattleStage stage;
  VadovMaestro director{battle, *stage.View};
  Morvent::MessageRouter::RaiseMessage(
      VadovMaestroInitializationFinishedMessage{director, &*battle->VadovModel, *stage.View});
  // Readiness is looked at once, after these 100 frames, so a slower start fails.
  stage.App->Frames(100);
  EXPECT_TRUE(director.IsVadovReady());
}

}  // namespace Quib
