#include "source/Features/Characters/Figures/VoiceOverDispatcher.h"

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "tests/support/RecordingSounds.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

TEST_F(StartedGame, TheSelectedCharacterCommentsOnItsUpgrade) {
  Start();
  ASSERT_TRUE(GoHome());
  Locator().RegisterSingleton<IAudioPlayerFacade>(Engine::MakeOwned<RecordingSounds>());
  auto view = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "VoiceOverDispatcher": {} })");
  const auto& voice = *Engine::Copy(view).Find<VoiceOverDispatcher>();
  App->Frame();
  RecordingSounds::Played.clear();
  voice.PlayVoiceOver();  // without a selected character
  Locator().Resolve<CollectionFacade>()->SelectCharacterByName("ember");
  voice.PlayVoiceOver();
  Morvent::MessageRouter::RaiseMessage(CharacterRankUpMessage{});
  voice.PlayVoiceOver();
  EXPECT_EQ(RecordingSounds::Played, "ember: character_unlock ember: character_upgrade ");
}

}  // namespace
}  // namespace Quib
