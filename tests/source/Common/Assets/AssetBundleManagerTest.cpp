#include "source/Common/Assets/AssetBundleManager.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "tests/support/ContentDevice.h"

namespace Quib {
namespace {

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

TEST_F(AssetBundleManagerTest, BattleDataComesFromTheNewestCompleteBundle) {
  auto& manager = AssetBundleManager::Instance();
  std::vector<ErrorNotificationMessage> errors;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const auto& message) { errors.push_back(message); });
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
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "shipped");  // the downloaded bundle has no checksum yet
  entry->IntegrityCheck = Engine::Crc32OfFile(entry->DownloadPath());
  AssetBundleQueueManager::Instance().NotifySuccess(entry);
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "fetched");

  pack(entry->DownloadPath(), "damaged");
  manager.UnloadStatsBundle();
  EXPECT_EQ(text(manager.GetOrLoadStatsBundle()), "none");
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0].Code, 2805);
  EXPECT_FALSE(Engine::Files::Exists(entry->DownloadPath()) || manager.Contains(entry->LocalPath));
  std::string later;
  manager.GetOrLoadSkillBundleAsync([&](Engine::Ref<Engine::Bundle> bundle) { later = text(bundle); });
  EXPECT_TRUE(App.FramesUntil([&] { return !later.empty(); }));
  EXPECT_EQ(later, "none");
}

TEST_F(AssetBundleManagerTest, ABundleThatArrivesWhileTheOldOneOpensIsUsed) {
  auto& manager = AssetBundleManager::Instance();
  auto entry = std::make_shared<BundleEntry>("staticcontent/skillbundle", 0, 1, "");
  entry->Type = BundleEntry::Types::SkillsBundles;
  Engine::Bundle::Pack(Folder.Path + "/shipped/skills/staticcontent/skillbundle", {Folder.Write("text.txt", "old")});
  Engine::Bundle::Pack(entry->DownloadPath(), {Folder.Write("text.txt", "new")});
  entry->IntegrityCheck = Engine::Crc32OfFile(entry->DownloadPath());

  std::string text;
  manager.GetOrLoadSkillBundleAsync([&](Engine::Ref<Engine::Bundle> bundle) {
    text = bundle ? bundle->Load<Engine::TextAsset>("text")->Text() : "none";
  });
  AssetBundleQueueManager::Instance().NotifySuccess(entry);
  EXPECT_TRUE(App.FramesUntil([&] { return !text.empty(); }));
  EXPECT_EQ(text, "new");
}

}  // namespace
}  // namespace Quib
