/*
 * Runs the core and event text managers against a loopback server, across simulated restarts of
 * the game. Start builds the application and both managers over the same data folder, Update has
 * them compare versions and download what differs, and Shown looks up a text through a new
 * service. Start has to come before the other two, since it creates the managers. What one launch
 * stores on disk is what the next one finds.
 */
#include <gtest/gtest.h>

#include <map>
#include <numeric>
#include <set>

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "protocol/content_versions.h"
#include "source/Common/Content/ArenaBattleHistoryManager.h"
#include "source/Common/Localization/BaseLocalizationContentManager.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "tests/support/TestFolder.h"

using namespace Quib;
using Client::TEGameContentType;

// A game that supports English and French, and a server with its texts.
struct LocalizationContentTest : testing::Test {
  // Assets holds what the game ships with. Work holds the data folder, which outlives each Start,
  // and the space for packing archives.
  TestFolder Assets, Work;
  std::optional<Engine::Application> App;
  LoopbackServer Host;
  Engine::Owned<CoreLocalizationContentManager> Core;
  Engine::Owned<LiveOpsLocalizationContentManager> LiveOps;
  // Update stores the wanted configuration of each manager here, and the match listener reads it
  // when it starts a download.
  std::map<IStaticContentManager*, IStaticContentCdnConfig> Wanted;
  std::string Matches;
  std::set<std::string> Updates;  // they end in any order

  LocalizationContentTest() {
    Morvent::AddFramework();
    Assets.Write("BuiltIn/data/LocalizationConfiguration.asset", R"({
      "type": "LocalizationConfiguration", "DefaultLanguage": "English", "AvailableLanguages": [
        { "Language": "French", "Id": "fr_FR" }, { "Language": "English", "Id": "en_US" } ] })");
  }
  // Restarts the process on the same device.
  void Start(const std::string& language) {
    // LiveOps was built with a reference to Core, so it goes first, and the application goes last.
    LiveOps.reset();
    Core.reset();
    App.reset();
    App.emplace(Engine::ApplicationSettings{.Assets = Assets.Path, .Data = Work.Path + "/data"});
    App->Start();
    // Set before the managers exist, so that they see this language from the beginning.
    Engine::Device().Language = language;
    Engine::WebRequest::Route("https://cdn.game", Host.Address());
    Core = Engine::MakeOwned<CoreLocalizationContentManager>();
    // Listening starts before StartAgain initializes the managers, so no event can be missed.
    Listen(*Core, "core");
    LiveOps = Engine::MakeOwned<LiveOpsLocalizationContentManager>(*Core);
    Listen(*LiveOps, "events");
    StartAgain();
  }
  void StartAgain() {  // in the same process
    Core->Initialize();
    LiveOps->Initialize();
    ASSERT_TRUE(App->FramesUntil([&] { return Core->IsInitialized() && LiveOps->IsInitialized(); }));
  }
  void Listen(IStaticContentManager& manager, const std::string& name) {
    // The name is captured by value because the listener outlives this call.
    manager.MatchVersionFinished.Add([this, name](IStaticContentManager& matched, const MatchVersionEventArgs& args) {
      Matches += name + (args.MatchesVersion ? " matches, " : " differs, ");
      // A download starts only after a successful comparison that found a difference. A manager
      // that matches therefore leaves no entry in Updates.
      if (args.Success && !args.MatchesVersion) matched.UpdateFiles(Wanted[&matched]);
    });
    manager.UpdateFilesFinished.Add([this, name](IStaticContentManager&, const UpdateFilesEventArgs& args) {
      Updates.insert(name + (args.Success ? " updated, " : " failed, "));
    });
  }
  // Returns the bytes of a gzipped tar archive that holds data/<table>.csv. The -C option keeps
  // the path of the work folder out of the archive.
  std::string Packed(const std::string& table, const std::string& lines) {
    Work.Write("pack/data/" + table + ".csv", lines);
    std::string archive = Work.Path + "/packed.tgz";
    EXPECT_EQ(std::system(("tar -czf " + archive + " -C " + Work.Path + "/pack data").c_str()), 0);
    // Otherwise the next archive would also contain this table.
    Engine::Files::Delete(Work.Path + "/pack");
    Engine::Bytes bytes = Engine::Files::ReadBytes(archive);
    return {bytes.begin(), bytes.end()};
  }
  void Publish(const std::string& version, const std::string& table, const std::string& lines) {
    Host.Serve("/localization/" + version + "/" + table + ".tgz", {.Body = Packed(table, lines)});
  }
  // Updates the texts to the versions that the server names. Returns the result of each manager.
  std::string Update(const std::string& core, const std::string& events) {
    Client::TGetGameContentVersionConfigResponse response;
    response.GameContentInfo->CdnPath = "cdn.game";
    response.GameContentInfo->GameContentVersion[TEGameContentType::LOCALIZATION] = core;
    // An empty version leaves the entry out, as when the server names no event texts at all.
    if (!events.empty()) {
      response.GameContentInfo->GameContentVersion[TEGameContentType::LOCALIZATION_LIVEOPS] = events;
    }
    Matches.clear();
    Updates.clear();
    // The event manager is asked first on purpose: the tests expect the result of the core manager
    // first all the same.
    for (IStaticContentManager* manager :
         {static_cast<IStaticContentManager*>(LiveOps.get()), static_cast<IStaticContentManager*>(Core.get())}) {
      // Stored before MatchVersion, because the listener needs it once the comparison ends. The
      // reference stays valid, as a std::map doesn't move its elements.
      const IStaticContentCdnConfig& config = Wanted[manager] = manager->GetConfig(response);
      manager->SetVersion(config.Version);
      manager->MatchVersion(config);
    }
    EXPECT_TRUE(App->FramesUntil([&] { return Core->IsUpToDate() && LiveOps->IsUpToDate(); }));
    // Joins the matches in the order they came with the updates in sorted order, so it doesn't
    // matter which download ends first.
    return std::accumulate(Updates.begin(), Updates.end(), Matches);
  }
  std::string Shown(std::string_view key) {
    LocInternalImpl::Managers managers{*Core, *LiveOps};
    LocalizationService service(Engine::MakeOwned<LocInternalImpl>(managers));
    EXPECT_TRUE(App->FramesUntil([&] { return service.Ready(); }));
    App->FramesUntil([] { return false; }, 5);  // the events' texts are read after the core ones
    return service.CurrentLanguage() + ": " + service.Localize(key);
  }
};

TEST_F(LocalizationContentTest, TextsAreKeptUpToDate) {
  // The line ending must not count as part of the version, or "1" would differ and cause a
  // download.
  Assets.Write("Shipped/Localization/en_US.version", "1\r\n");
  Assets.Write("Shipped/Localization/Content/en_US.tgz", Packed("en_US", "title|Shipped"));
  Publish("2", "en_US", "title|Shop");
  Publish("e1", "en_US_liveops", "title|Sale");

  Start("English");
  EXPECT_EQ(Update("1", ""), "core matches, events matches, ");
  EXPECT_EQ(Host.Count(), 0);
  EXPECT_EQ(Shown("title"), "English: Shipped");

  Start("English");
  EXPECT_EQ(Update("2", "e1"), "core differs, events differs, core updated, events updated, ");
  EXPECT_EQ(Shown("title"), "English: Sale");

  Start("English");  // new core texts don't affect those of events
  Publish("3", "en_US", "title|Store\nnew|New");
  // The event texts of version e1 were stored by the previous launch, so only the core ones are
  // downloaded.
  EXPECT_EQ(Update("3", "e1"), "core differs, events matches, core updated, ");
  EXPECT_EQ(Shown("new"), "English: New");
  EXPECT_EQ(Shown("title"), "English: Sale");

  Start("English");  // the server has no version 4: the known texts stay
  // Both versions are 4, which means that there are no event texts. The title therefore falls back
  // from "Sale" to "Store", the core text of version 3.
  EXPECT_EQ(Update("4", "4"), "core differs, events matches, core failed, ");
  EXPECT_EQ(Shown("title"), "English: Store");
}

// The game ships with a table for events, too. If the server's two versions are the same, there are now no such texts.
TEST_F(LocalizationContentTest, OldEventTextsDoNotReplaceNewGameTexts) {
  Assets.Write("Shipped/Localization/en_US_liveops.version", "0");
  Assets.Write("Shipped/Localization/Content/en_US_liveops.tgz", Packed("en_US_liveops", "title|Shipped"));
  Publish("1", "en_US", "title|Shop");
  Publish("2", "en_US", "title|Store");
  Start("English");
  Update("1", "1");
  LocInternalImpl::Managers managers{*Core, *LiveOps};
  LocalizationService service(Engine::MakeOwned<LocInternalImpl>(managers));
  // The same service stays in use through the next update, which it must pick up without being
  // rebuilt.
  EXPECT_TRUE(App->FramesUntil([&] { return service.Localize("title") == "Shop"; }));
  Update("2", "2");
  App->FramesUntil([] { return false; }, 5);
  EXPECT_EQ(service.Localize("title"), "Store");

  Start("English");  // now version 3 isn't available
  LocalizationService later(Engine::MakeOwned<LocInternalImpl>(LocInternalImpl::Managers{*Core, *LiveOps}));
  // The download fails. Neither this nor the restart may bring back the event text that the game
  // shipped with, so the title stays that of version 2.
  Update("3", "3");
  App->FramesUntil([] { return false; }, 5);
  EXPECT_EQ(later.Localize("title"), "Store");
}

TEST_F(LocalizationContentTest, ALanguageThatTheHostLacksIsReplaced) {
  Publish("1", "en_US", "title|Shop");
  Publish("2", "fr_FR", "title|Boutique");
  Start("French");
  EXPECT_EQ(Update("1", ""), "core differs, events matches, core updated, ");
  // One request for the French table, which is missing, and one for the English table in its
  // place.
  EXPECT_EQ(Host.Count(), 2);
  EXPECT_EQ(Shown("title"), "English: Shop");
  Start("French");  // the missing language isn't requested at each start
  // The English replacement counts as version 1 for a French device too.
  EXPECT_EQ(Update("1", ""), "core matches, events matches, ");
  EXPECT_EQ(Shown("title"), "English: Shop");
  Start("French");
  Update("2", "");
  EXPECT_EQ(Shown("title"), "French: Boutique");

  Publish("e1", "en_US_liveops", "title|Sale\nevent|Halloween");  // the event isn't translated
  Start("French");
  Update("2", "e1");
  // Event texts in the default language only fill gaps: "Sale" doesn't replace the French title,
  // while "event" has no core text and is shown in English. The current language remains French.
  EXPECT_EQ(Shown("title"), "French: Boutique");
  EXPECT_EQ(Shown("event"), "French: Halloween");

  Start("French");  // before the server has any texts of version 3
  EXPECT_EQ(Update("3", "e1"), "core differs, events matches, core failed, ");
  Publish("3", "en_US", "title|Store");
  Publish("3", "fr_FR", "title|Magasin");
  // Initializing the same managers again is enough to retry a version that failed.
  StartAgain();
  Update("3", "e1");
  EXPECT_EQ(Shown("title"), "French: Magasin");
}

TEST_F(LocalizationContentTest, TheLanguageCanBeChangedAndRestored) {
  Publish("1", "en_US", "title|Shop");
  Publish("1", "fr_FR", "title|Boutique");
  for (auto [language, text] : {std::pair("English", "English: Shop"),
                                {"French", "French: Boutique"},
                                {"English", "English: Shop"},
                                {"Klingon", "English: Shop"}}) {
    Start(language);
    Update("1", "");
    EXPECT_EQ(Shown("title"), text);
  }
  // One download for each change of language: English, French, and English again. "Klingon" isn't
  // supported and falls back to English, which is already stored, so it adds none.
  EXPECT_EQ(Host.Count(), 3);
}

TEST_F(LocalizationContentTest, TheServiceUsesTheStaticContent) {
  Start("French");
  EXPECT_EQ(LocalizationService().CurrentLanguage(), "French");
  // The flag is read when a service is constructed. It is reset at once so that other services
  // aren't affected, yet `keys` goes on showing keys.
  LocalizationService::ShowLocalizationKeysOnly = true;
  LocalizationService keys;
  LocalizationService::ShowLocalizationKeysOnly = false;
  // No frame has run and no table was read: such a service is ready immediately and reports a text
  // for the key.
  EXPECT_TRUE(keys.Ready() && keys.HasLocalizedText("title"));
  EXPECT_EQ(keys.CurrentLanguage() + ": " + keys.Localize("title"), "French: title");
}

TEST_F(LocalizationContentTest, TheServerSetsTheAddressForBattleLogs) {
  Client::TGetGameContentVersionConfigResponse response;
  response.GameContentInfo->GameContentVersion[TEGameContentType::BATTLE_HISTORY_CDN_PATH] = "https://cdn.game/battles";
  ArenaBattleHistoryManager manager;
  // There are no files to download for this manager. It only remembers the address, so it returns
  // the empty configuration.
  EXPECT_EQ(manager.GetConfig(response), IStaticContentCdnConfig::Empty);
  // A response without an address must not erase the known one.
  manager.GetConfig({});
  EXPECT_EQ(manager.BattleHistoryCdnPath(), "https://cdn.game/battles");
}
