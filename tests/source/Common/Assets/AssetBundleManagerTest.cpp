#include "source/Common/Assets/AssetBundleManager.h"

#include "engine/files/Preferences.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/SegmentationService.h"
#include "tests/support/ContentDevice.h"

namespace Quib {
namespace {

using Engine::Reachability;

struct AssetBundleManagerTest : testing::Test {
  TestFolder Folder;
  Engine::Application App{{.Data = Folder.Path + "/data"}};

  AssetBundleManagerTest() {
    Morvent::AddFramework();
    App.Start();
    Engine::Device().ShippedFolder = Folder.Path + "/shipped";
    AssetBundleQueueManager::Instance().PauseDownloads();
    EXPECT_TRUE(App.FramesUntil([] { return AssetBundleManager::Instance().IsInitialized(); }));
  }
};

TEST_F(AssetBundleManagerTest, ThePlayerIsToldTheSizeWhereTheServerWantsIt) {
  auto& manager = AssetBundleManager::Instance();
  auto entry = std::make_shared<BundleEntry>("one", 1, 1, "");
  entry->Status = BundleEntry::Statuses::MandatoryContent;
  entry->Size = 1;
  struct Case {
    bool IsShown;
    std::optional<int32_t> Answer;
    Engine::Reachability Reachability;
    std::string Wifi, Recurrence;
  };
  auto variables = Glidan::ServiceFactory::Instance().Resolve<SegmentationService>();
  Engine::Device().Reachability = Reachability::Carrier;
  variables->TakeVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID", " TRUE "}, {"UNKNOWN", "1"}});
  EXPECT_TRUE(variables->Get("UNKNOWN").IsNone());
  EXPECT_FALSE(manager.ShouldDisplayDownloadDisclosurePopup());  // nothing is to be fetched
  manager.HandleContent({entry});
  for (const Case& wanted : std::vector<Case>{{true, {}, Reachability::Carrier, "", ""},
                                              {false, {}, Reachability::LocalNetwork, "", ""},
                                              {true, {}, Reachability::LocalNetwork, "true", ""},
                                              {true, -1, Reachability::Carrier, "", ""},
                                              {false, 0, Reachability::Carrier, "", ""},
                                              {true, 0, Reachability::Carrier, "", "true"},
                                              {false, 1, Reachability::Carrier, "true", "true"}}) {
    Engine::Preferences::Plain().RemoveAll();
    if (wanted.Answer) Engine::Preferences::Plain().SetInt("approvedBundleDownload", *wanted.Answer);
    Engine::Device().Reachability = wanted.Reachability;
    variables->TakeVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_WIFI", wanted.Wifi},
                              {"CLIENT_ENABLE_DISCLOSE_SIZE_RECURRENCE", wanted.Recurrence}});
    EXPECT_EQ(manager.ShouldDisplayDownloadDisclosurePopup(), wanted.IsShown)
        << wanted.Answer.value_or(9) << wanted.Wifi << wanted.Recurrence;
  }
  Engine::Preferences::Plain().RemoveAll();
  variables->TakeVariables({{"CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID", "yes"}});
  EXPECT_FALSE(manager.ShouldDisplayDownloadDisclosurePopup());

  EXPECT_FALSE(manager.CanShowDisclosurePopup());
  auto game = Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>();
  game->RequestStateChange(GameState::Intro);
  EXPECT_FALSE(manager.CanShowDisclosurePopup());
  game->RequestStateChange(GameState::Home);
  EXPECT_TRUE(manager.CanShowDisclosurePopup());
}

TEST_F(AssetBundleManagerTest, DataOfTheBattleComesFromTheNewestBundleThatIsWhole) {
  auto& manager = AssetBundleManager::Instance();
  std::vector<ErrorNotificationMessage> told;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&](const auto& message) { told.push_back(message); });
  auto pack = [&](const std::string& file, const std::string& text) {
    Engine::Bundle::Pack(file, {Folder.Write("text.txt", text)});
  };
  auto text = [](Engine::Ref<Engine::Bundle> bundle) {
    return bundle ? bundle->Load<Engine::TextAsset>("text")->Text() : "none";
  };
  pack(Folder.Path + "/shipped/stats/staticcontent/statsbundle", "shipped");
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "shipped");

  auto entry = std::make_shared<BundleEntry>("staticcontent/statsbundle", 0, 1, "");
  entry->Type = BundleEntry::Types::StatsBundles;
  pack(entry->DownloadPath(), "fetched");
  manager.UnloadStatsBundle();
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "shipped");  // the fetched bundle has no checksum yet
  entry->IntegrityCheck = Engine::Crc32OfFile(entry->DownloadPath());
  AssetBundleQueueManager::Instance().NotifySuccess(entry);
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "fetched");

  pack(entry->DownloadPath(), "damaged");
  manager.UnloadStatsBundle();
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "none");
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0].Code, 2805);
  EXPECT_FALSE(Engine::Files::Exists(entry->DownloadPath()) || manager.Contains(entry->LocalPath));
  std::string later;
  manager.GetOrLoadSkillBundleAsync([&](Engine::Ref<Engine::Bundle> bundle) { later = text(bundle); });
  EXPECT_TRUE(App.FramesUntil([&] { return !later.empty(); }));
  EXPECT_EQ(later, "none");
}

}  // namespace
}  // namespace Quib
