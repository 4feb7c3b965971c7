/*
 * Checks which sounds play while the stars and prizes of the end of a match come in. The listener
 * from the scene data turns generic sound messages into named sounds; RecordingSounds, registered
 * as the audio player, collects the names, and each check takes and empties that record.
 * EndMatchSystem has to be registered too, because the number of its Rewards decides where in the
 * prize list the sounds begin.
 */
#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/SoundMessages.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "tests/support/RecordingSounds.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

struct EndMatchSoundsTest : testing::Test, TestScene {
  static std::string SoundsFor(const char* word, int32_t times) {
    for (int32_t i = 0; i < times; ++i) Morvent::MessageRouter::RaiseMessage(GenericSoundMessage{word});
    return std::exchange(RecordingSounds::Played, "");
  }
};

TEST_F(EndMatchSoundsTest, StarAndPrizeSoundsPlayInOrder) {
  Load(R"({ "name": "end", "active": false, "EndMatchSfxMessageListener": {
              "_gotStarSfxNames": ["ding", "dong"], "_prizesSfxNames": ["a", "b", "c"] } })");
  App->Frame();
  auto& locator = Glidan::ServiceFactory::Instance();
  locator.RegisterSingleton<IAudioPlayerFacade>(Engine::MakeOwned<RecordingSounds>());
  auto match = Engine::MakeOwned<EndMatchSystem>(Engine::Ref<EndMatchFacade>(), Engine::Ref<UiFlowFacade>(),
                                                 Engine::Ref<QuibStateManager>());
  locator.RegisterSingleton<EndMatchSystem>(Engine::Ref<EndMatchSystem>(*match));
  // The sounds are the last ones of the list: 2 prizes skip a and give b, c; 5 give all three, and
  // the two messages left over play nothing; 0 sounds like 1.
  for (auto [prizes, sounds] : {std::pair(0, "c "), {1, "c "}, {2, "b c "}, {5, "a b c "}}) {
    match->WaitingFinishedRequest = prizes == 2;  // the response arrives later
    match->Rewards.resize(match->WaitingFinishedRequest ? 0 : size_t(prizes));
    Object("end").SetActive(true);
    EXPECT_EQ(SoundsFor("STAR_in", 3), "ding dong ");
    match->Rewards.resize(size_t(prizes));
    if (match->WaitingFinishedRequest) match->SendEndMatchRequestResponseReceived();
    EXPECT_EQ(SoundsFor("prize_item_in", 5), sounds) << prizes;
    Object("end").SetActive(false);
    EXPECT_EQ(SoundsFor("star_in", 1), "");
  }
}

}  // namespace
}  // namespace Quib
