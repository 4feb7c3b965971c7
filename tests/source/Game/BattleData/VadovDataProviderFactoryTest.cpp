/*
 * Follows battle data from published content to the factory that hands out skill and character
 * providers. The fixture offers two content versions through a local host, and a device updates
 * itself to the versions a test asks for. The factory returns null until the content is there, and
 * afterwards the tests change versions, deliver bundles or ask for unknown skills. They then check
 * which objects are replaced, which keep their old values and when an error message is sent.
 */
#include "source/Game/BattleData/VadovDataProviderFactory.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/BattleContent.h"
#include "tests/support/ContentDevice.h"

namespace Quib {
namespace {

using Client::TEGameContentType;
using Types = BundleEntry::Types;
using Factory = VadovDataProviderFactory;

struct VadovDataProviderFactoryTest : testing::Test {
  // Members are built in this order, and Device needs both the folder of Content and the address
  // of Host, so it has to stay last.
  BattleContent Content;
  ContentHost Host;
  ContentDevice Device{Content.Folder.Path, Host.Address()};

  VadovDataProviderFactoryTest() {
    // Both versions are published up front, so a test can move to "2" without preparing anything.
    // The bundle lists are empty because tests deliver their bundles through Receive.
    for (std::string version : {"1", "2"}) {
      Host.PublishTexts(version);
      for (Types type : ContentHost::AllTypes) Host.PublishList(type, version, R"({"BundleEntryList": []})");
    }
    EXPECT_TRUE(Device.Initialize());
  }
  // Starts from version 1 for all content and raises a single type to 2. Calls don't add up: a
  // type raised by an earlier call is back at 1 in the next one.
  void Update(TEGameContentType changed) {
    auto versions = Versions("1");
    versions.GameContentInfo->GameContentVersion[changed] = "2";
    EXPECT_TRUE(Device.Update(versions).WasSuccessful);
  }
  // Adds a bundle that has just been downloaded.
  void Receive(Types type, const std::string& name, const std::vector<std::string>& assets) {
    // The order matters: the checksum is computed from the packed file, so packing comes first,
    // and success is announced once the entry is complete.
    auto bundle = std::make_shared<BundleEntry>(name, 0, 1, "");
    bundle->Type = type;
    Engine::Bundle::Pack(bundle->DownloadPath(), assets);
    bundle->IntegrityCheck = Engine::Crc32OfFile(bundle->DownloadPath());
    AssetBundleQueueManager::Instance().NotifySuccess(bundle);
  }
};

TEST_F(VadovDataProviderFactoryTest, DataIsAvailableOnceItsContentIsUpToDate) {
  // Asked twice, because a first request that fails must not leave a half-built factory for the
  // second.
  EXPECT_EQ(Factory::GetFactory(), nullptr);
  EXPECT_EQ(Factory::GetFactory(), nullptr);
  EXPECT_FALSE(Factory::IsInitialized());
  Device.Update(Versions("1"));
  EXPECT_TRUE(Factory::IsInitialized());
  auto provider = Factory::GetFactory();
  EXPECT_EQ(provider->GetSkillDataProvider()->Version(), "1");
  EXPECT_EQ(provider->GetSkillDataProvider()->GetSkill("ember_1_strike")->Id, "ember_1_strike");
  // One listener shows that the factory has subscribed to the provider's error exactly once.
  EXPECT_EQ(provider->GetSkillDataProvider()->OnErrorSkillFileNotFound().Count(), 1u);

  // A new bundle version alone keeps the provider. A new version of the character skills replaces
  // it, and the skill provider then reports version 2.
  Update(TEGameContentType::BUNDLE);
  EXPECT_EQ(Factory::GetFactory(), provider);
  Update(TEGameContentType::CHARACTER_SKILLS);
  EXPECT_NE(Factory::GetFactory(), provider);
  EXPECT_EQ(Factory::GetFactory()->GetSkillDataProvider()->Version(), "2");
}

TEST_F(VadovDataProviderFactoryTest, NewBundlesReplaceDataOfTheOldOnes) {
  Device.Update(Versions("1"));
  Device.App.FramesUntil([] { return AssetBundleManager::Instance().IsInitialized(); });
  auto provider = Factory::GetFactory();
  // Both objects are held while newer bundles arrive, to show that a holder keeps consistent old
  // values while new lookups see the new data.
  auto strike = provider->GetSkillDataProvider()->GetSkill("ember_1_strike");
  auto ember = provider->GetCharacterDataProvider()->GetCharacterData("ember");

  const TestFolder& folder = Content.Folder;
  // The mapper's keys and values are parallel lists: ember_1_strike at position 0 leads to the
  // asset ac_ember, whose SkillList holds the skill. Both assets must be in the bundle for the
  // lookup to reach the new icon.
  Receive(Types::SkillsBundles, "staticcontent/skillbundle",
          {folder.Write("new/_skill_mapper.asset", R"({"type": "SkillMapperAsset", "SkillMap": {
             "_serializedKeys": ["ember_1_strike"], "_serializedValues": ["ac_ember"]}})"),
           folder.Write("new/ac_ember.asset", R"({"type": "SkillDataAsset",
             "SkillList": [{"SkillId": "ember_1_strike", "IconAsset": "new"}]})")});
  // The provider object survives the new bundle, but its next lookup reads the new asset.
  EXPECT_EQ(Factory::GetFactory(), provider);
  EXPECT_EQ(provider->GetSkillDataProvider()->GetSkill("ember_1_strike")->Icon, "new");
  EXPECT_EQ(strike->Icon, "ember_strike");

  Receive(Types::StatsBundles, "staticcontent/statsbundle",
          {folder.Write("new/stats_ember.asset", R"({"type": "StatsDataAsset", "CharacterName": "new"})")});
  EXPECT_EQ(Factory::GetFactory()->GetCharacterDataProvider()->GetCharacterData("ember")->CharacterName, "new");
  EXPECT_EQ(ember->CharacterName, "Ember");
}

TEST_F(VadovDataProviderFactoryTest, AMissingSkillStopsTheLoadingAndIsFetchedAgain) {
  Device.Update(Versions("1"));
  std::vector<ErrorNotificationMessage> errors;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const auto& message) { errors.push_back(message); });
  Factory::GetFactory()->GetSkillDataProvider()->GetSkill("nobody_1");
  EXPECT_TRUE(errors.empty());  // errors are shown only while the game loads
  // The failed lookup has marked its content for another download, so one content manager updates
  // although the version is unchanged.
  EXPECT_EQ(Device.Update(Versions("1")).UpdatedContentManagers.size(), 1u);

  auto& screens = Morvent::UIManager::Instance();
  screens.RegisterState(2, "LOADING_01");
  screens.ChangeState("LOADING_01");
  // Gives the state change time to take effect, as errors are reported only in the loading state.
  Device.App.Frames(2);
  auto skills = Factory::GetFactory()->GetSkillDataProvider();
  skills->GetSkill("nobody_1");
  // A second unknown skill adds no message, so the player gets one critical error instead of one
  // for each skill.
  skills->GetSkill("nobody_2");
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0].Code, -9003);
  EXPECT_EQ(errors[0].Behaviour, EErrorBehaviour::CriticalError);
  EXPECT_EQ(errors[0].Title, "critical_error_title");
  EXPECT_EQ(errors[0].Message, "critical_error_message");
  // Asking for the factory again rearms the report: the same nobody_2 that was silent before now
  // brings the count to 2.
  Factory::GetFactory();
  skills->GetSkill("nobody_2");
  EXPECT_EQ(errors.size(), 2u);
}

TEST_F(VadovDataProviderFactoryTest, ACharacterCanUseTheModelOfAnother) {
  ClientServices services;
  FeatureItemService features{services};
  FixedCampaignModelsService campaigns{services};
  GameItemService catalogue{services, features, campaigns};
  GameItemFacade facade{catalogue};
  Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade>(Engine::Ref<GameItemFacade>(facade));
  // Each giant names another character as its override. "lost" has stats that point to it but no
  // catalogue item, which tests the fallback to the giant's own model.
  for (const std::string other : {"ember", "lost", ""}) {
    Client::TCharacter record;
    record.Id = record.Name = "giant" + other;
    catalogue.AddClientSideGameItem(MakeItem<GICharacter>(record));
    Content.Assets.Stats.push_back(
        Content.Folder.Write("more/stats_giant" + other + ".asset",
                             R"({"type": "StatsDataAsset", "OverrideCharacterId": ")" + other + "\"}"));
  }
  Client::TCharacter ember;
  ember.Id = ember.Name = "ember";
  catalogue.AddClientSideGameItem(MakeItem<GICharacter>(ember));
  // Packs the stats added above. It has to come before the update below, which loads them.
  Content.Pack();

  // Without battle data, each character has its own model.
  EXPECT_EQ(AssetFacade::FindModelOf("giantember")->Id(), "giantember");
  Device.Update(Versions("1"));
  EXPECT_EQ(AssetFacade::FindModelOf("giantember")->Id(), "ember");
  EXPECT_EQ(AssetFacade::FindModelOf("giantlost")->Id(), "giantlost");
  EXPECT_EQ(AssetFacade::FindModelOf("giant")->Id(), "giant");
  EXPECT_EQ(AssetFacade::FindModelOf("nobody"), nullptr);
}

}  // namespace
}  // namespace Quib
