// From the first frame to the loading, and once more after a reset.
#include <gtest/gtest.h>

#include "client/QuibPlatformFacade.h"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/AudioScheduler.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

TEST(BootTest, TheLoadingFindsWhatEverythingStandsOn) {
  Morvent::AddFramework();
  Engine::Application app({.FirstScene = SceneConstants::SCENE_BOOTSTRAP});
  app.Start();
  auto& locator = Glidan::ServiceFactory::Instance();
  // Turns false once its object is destroyed, so after a reset it shows whether the old manager is
  // gone. In the first round it's still unset.
  Engine::Ref<TutorialRequestManager> earlier;
  for (int32_t start = 0; start < 3; ++start) {
    ASSERT_TRUE(app.FramesUntil([&] {
      // Early frames may have no state manager yet, and the result can then be null, hence the
      // check before it's used.
      auto states = locator.Resolve<QuibStateManager>(true);
      return states && states->CurrentState() == GameState::GameLoading && locator.HasInstance<IAudioScheduler>();
    })) << "start "
        << start;
    EXPECT_FALSE(earlier);  // nothing is left of the one before
    earlier = locator.Resolve<TutorialRequestManager>(true);
    EXPECT_TRUE(earlier);
    // Sound is reached through two interfaces, which have to lead to one object; the casts make
    // the pointers comparable.
    EXPECT_EQ(dynamic_cast<AudioScheduler*>(locator.Resolve<IAudioPlayerFacade>().Get()),
              dynamic_cast<AudioScheduler*>(locator.Resolve<IAudioScheduler>().Get()));
    EXPECT_EQ(Client::QuibPlatformFacade::Instance().RequestQueueMode(), Client::ERequestQueueMode::Unrestricted);
    // The services can already be resolved during the loading, though they aren't initialized yet.
    EXPECT_FALSE(locator.Resolve<ClientServices>()->Initialized());
    app.Frames(10);
    locator.Resolve<QuibSceneManager>()->ResetGame();
    app.Frames(2);
  }
  // A single line left in the log fails the test, whatever its kind.
  for (const auto& line : Engine::Log::Lines()) ADD_FAILURE() << line.Text;
}

}  // namespace Quib
