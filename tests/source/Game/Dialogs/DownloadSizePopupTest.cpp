/*
 * Checks when the player is told the size of a download before it starts. The answer is combined
 * from server variables, the kind of connection, the player's stored choice and whether any
 * content has to be downloaded. One long test goes through these in order, and its steps depend on
 * each other, because the variables, the preferences and the bundle manager keep what earlier
 * steps have set.
 */
#include "source/Game/Dialogs/DownloadSizePopup.h"

#include "engine/files/Preferences.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/SegmentationService.h"
#include "tests/support/BundleDevice.h"

namespace Quib {
namespace {

using Engine::Reachability;

struct DownloadSizePopupTest : testing::Test, BundleDevice {};

TEST_F(DownloadSizePopupTest, TheDownloadSizeIsShownIfTheServerWantsIt) {
  auto& popup = DownloadSizePopup::Instance();
  auto entry = std::make_shared<BundleEntry>("one", 1, 1, "");
  entry->Status = BundleEntry::Statuses::MandatoryContent;
  entry->Size = 1;
  struct Case {
    bool IsShown;
    std::optional<int32_t> StoredChoice;
    Engine::Reachability Reachability;
    std::string Wifi, Recurrence;
  };
  auto variables = Glidan::ServiceFactory::Instance().Resolve<SegmentationService>();
  Engine::Device().Reachability = Reachability::Carrier;
  // Upper case and surrounding spaces don't matter in a switch: the cases below need this one to
  // be on. A name the service doesn't know is dropped.
  variables->ApplyVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID", " TRUE "}, {"UNKNOWN", "1"}});
  EXPECT_TRUE(variables->Get("UNKNOWN").IsNone());
  EXPECT_FALSE(popup.ShouldDisplayDownloadDisclosurePopup());  // nothing has to be downloaded
  AssetBundleManager::Instance().HandleContent({entry});
  for (const Case& wanted : std::vector<Case>{{true, {}, Reachability::Carrier, "", ""},
                                              {false, {}, Reachability::LocalNetwork, "", ""},
                                              {true, {}, Reachability::LocalNetwork, "true", ""},
                                              {true, -1, Reachability::Carrier, "", ""},
                                              {false, 0, Reachability::Carrier, "", ""},
                                              {true, 0, Reachability::Carrier, "", "true"},
                                              {false, 1, Reachability::Carrier, "true", "true"}}) {
    Engine::Preferences::Plain().RemoveAll();
    // Without a stored choice, or with -1, the popup is shown. After 0 it returns only with the
    // recurrence switch, and after 1 not even then.
    if (wanted.StoredChoice) Engine::Preferences::Plain().SetInt("approvedBundleDownload", *wanted.StoredChoice);
    Engine::Device().Reachability = wanted.Reachability;
    // The ANDROID switch isn't named here and keeps its value from above.
    variables->ApplyVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_WIFI", wanted.Wifi},
                               {"CLIENT_ENABLE_DISCLOSE_SIZE_RECURRENCE", wanted.Recurrence}});
    EXPECT_EQ(popup.ShouldDisplayDownloadDisclosurePopup(), wanted.IsShown)
        << wanted.StoredChoice.value_or(9) << wanted.Wifi << wanted.Recurrence;
  }
  // The last case has stored 1, which would hide the popup anyway, so the next check would prove
  // nothing.
  Engine::Preferences::Plain().RemoveAll();
  variables->ApplyVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID", "yes"}});
  EXPECT_FALSE(popup.ShouldDisplayDownloadDisclosurePopup());

  // The popup opens by itself once a bundle is requested while downloads are paused.
  variables->ApplyVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID", "true"}});
  // Opening the popup stores this preference, so its presence shows that the popup has opened. The
  // request that succeeds comes last, since it leaves the key behind.
  const auto showsOnRequest = [&] {
    AssetBundleManager::Instance().RequestBundle("one", false, false);
    return Engine::Preferences::Plain().Has("approvedBundleDownload");
  };
  EXPECT_FALSE(showsOnRequest());
  auto game = Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>();
  game->RequestStateChange(GameState::Intro);
  EXPECT_FALSE(showsOnRequest());
  game->RequestStateChange(GameState::Home);
  EXPECT_TRUE(showsOnRequest());
}

}  // namespace
}  // namespace Quib
