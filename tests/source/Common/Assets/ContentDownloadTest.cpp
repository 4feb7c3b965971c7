/*
 * Plays whole content downloads against a local server: first start, update, faulty answers, wrong
 * lists, full disk and sudden death of the game. BundleHost packs bundles and publishes them with
 * their lists as numbered versions; Player starts the content on a device folder and runs frames
 * until a condition holds. The fixture counts the server's requests, which shows what was really
 * downloaded. Files on disk are compared with freshly packed bundles, so packing must give the
 * same bytes for the same item.
 */
#include <sys/stat.h>
#include <sys/syscall.h>

#include <filesystem>

#include "engine/core/Json.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "tests/engine/net/EndlessServer.h"
#include "tests/support/ContentDevice.h"
#include "tests/support/KilledGame.h"

static std::atomic<size_t> _room = SIZE_MAX;  // the largest piece that can be written to a file at once
// Replaces the system's function, so all of this program's writes to files go through it.
extern "C" ssize_t write(int file, const void* data, size_t size) {
  struct stat facts;
  // Limits regular files alone, so sockets, pipes and the standard streams keep working while the
  // disk seems full.
  if (size > _room && file > 2 && fstat(file, &facts) == 0 && S_ISREG(facts.st_mode)) {
    errno = ENOSPC;
    return -1;
  }
  // Calls the kernel directly, because calling write() here would end up in this function again.
  return syscall(SYS_write, file, data, size);
}

namespace Quib {
namespace {

using Engine::Files;
using Page = LoopbackServer::Page;
using Fault = LoopbackServer::Fault;
using Types = BundleEntry::Types;
using Statuses = BundleEntry::Statuses;

struct BundleHost : ContentHost {
  struct Item {
    Types Type;
    Statuses Status;
    std::string Text;  // its contents; changing them makes a new version of the bundle
  };
  // Status decides when a bundle is loaded: initial content first, mandatory content in the
  // background, optional content on request. "android" holds the manifest, whose content Pack
  // derives from the other names.
  std::map<std::string, Item> Items{
      {"android", {Types::AssetBundles, Statuses::InitialContent, ""}},
      {"ui/one", {Types::AssetBundles, Statuses::InitialContent, "1"}},
      {"ui/two", {Types::AssetBundles, Statuses::InitialContent, "1"}},
      {"scenes/vadov/shelf", {Types::AssetBundles, Statuses::MandatoryContent, "1"}},
      {"ui/rest", {Types::AssetBundles, Statuses::MandatoryContent, "1"}},
      {"shop/offer", {Types::AssetBundles, Statuses::OptionalContent, "1"}},
      {"staticcontent/skillbundle", {Types::SkillsBundles, Statuses::InitialContent, "1"}},
      {"staticcontent/statsbundle", {Types::StatsBundles, Statuses::InitialContent, "1"}},
      {"ftue/hints", {Types::FtueBundles, Statuses::InitialContent, "1"}},
  };

  // Serves each bundle under its version's folder together with lists of matching checksums and
  // sizes. A test that wants a faulty page must therefore serve it after this call.
  void Publish(const std::string& version) {
    PublishTexts(version);
    std::map<Types, BundleEntryListContainer> lists;
    for (const auto& [name, item] : Items) {
      std::string bundle = Pack(name, item);
      Serve(BundleFolder(item.Type, version) + name, Page{bundle});
      uint32_t check = Engine::Crc32({bundle.begin(), bundle.end()});
      auto entry = std::make_shared<BundleEntry>(name, check, check, "h");
      entry->Status = item.Status;
      entry->Size = int32_t(bundle.size());
      lists[item.Type].BundleEntryList.push_back(entry);
    }
    // Goes over all types, not just those with items: lists[type] creates an empty list where
    // there is none, so that each type has one to download.
    for (Types type : AllTypes) PublishList(type, version, Engine::Json::Write(lists[type]));
  }
  std::string Pack(const std::string& name, const Item& item) const {
    // The text is the name followed by the version's text, such as "staticcontent/statsbundle1",
    // so a new Text changes the bytes and with them the checksum.
    std::vector<std::string> assets{_folder.Write("text.txt", name + item.Text)};
    if (name == "scenes/vadov/shelf") assets.push_back("Assets/Samples/shelf/shelf.scene");
    // The manifest names the bundles without their contents, for instance "a": [], "b": []. Adding
    // or removing an item therefore changes this bundle, while a new Text doesn't.
    if (name == "android") {
      std::string all;
      for (const auto& [bundle, other] : Items) all += (all.empty() ? "\"" : ", \"") + bundle + "\": []";
      assets = {_folder.Write("AssetBundleManifest.asset", R"({"type": "BundleManifest", "Bundles": {)" + all + "}}")};
    }
    Engine::Bundle::Pack(_folder.Path + "/bundle", assets);
    return Files::ReadText(_folder.Path + "/bundle");
  }

 private:
  TestFolder _folder;
};

// Starts the content as the game does.
struct Player : ContentDevice {
  AssetBundleManager& Bundles = AssetBundleManager::Instance();
  AssetBundleQueueManager& Queue = AssetBundleQueueManager::Instance();
  bool HasInitialContent = false;

  Player(const std::string& folder, const std::string& host) : ContentDevice(folder, host) {
    // Added before Initialize, so the event can't be missed.
    Bundles.OnInitialContentDownloaded().Add([this] { HasInitialContent = true; });
    EXPECT_TRUE(Initialize());
  }
  // Takes the steps in the order the game needs: fetch the lists, wait for the manager, compare
  // the files with the lists, then request what is missing. Returns whether the lists could be
  // updated; the downloads themselves are still running.
  bool Start(const std::string& version) {
    HasInitialContent = false;
    bool isUpToDate = Update(Versions(version)).WasSuccessful;
    EXPECT_TRUE(App.FramesUntil([&] { return Bundles.IsInitialized(); }));
    Bundles.UpdateAvailableAssets();
    Bundles.TryDownloadingInitialContent();
    return isUpToDate;
  }
  // Runs frames until no bundle is queued or being transferred, and returns false if that takes
  // too long.
  bool FetchAll() {
    return App.FramesUntil([&] { return !Queue.HasEnqueuedBundle() && Queue.ActiveRequestsCount() == 0; });
  }
  static std::string PathOf(const std::string& name) { return Engine::Device().DataFolder + "/AssetBundles/" + name; }
};

struct ContentDownloadTest : testing::Test {
  TestFolder Folder;
  BundleHost Host;

  // Returns the bundles requested since the last call, each as often as it was requested.
  std::string Fetched() {
    // Names come in the order of the map, not of the requests. Raising the known count up to the
    // server's count makes a bundle appear once for each new request and not again in the next
    // call.
    std::string names;
    for (const auto& [name, item] : Host.Items) {
      int32_t count = 0;
      for (const char* version : {"1", "2"}) count += Host.Count(Host.BundleFolder(item.Type, version) + name);
      for (int32_t& known = _counts[name]; known < count; ++known) names += name + " ";
    }
    return names;
  }

 private:
  std::map<std::string, int32_t> _counts;
};

TEST_F(ContentDownloadTest, RequiredBundlesComeFirstAndUpdatesOnlyLoadChanges) {
  Host.Publish("1");
  auto game = std::make_unique<Player>(Folder.Path, Host.Address());
  EXPECT_TRUE(game->Start("1"));
  EXPECT_TRUE(game->Bundles.ContainsInitialContent());
  int64_t fetched = 0, all = game->Bundles.GetInitialContentTotalDownloadSize();
  // Checked in each frame: progress doesn't go back or exceed the total, and no background bundle
  // is finished while initial ones are still waiting.
  EXPECT_TRUE(game->App.FramesUntil([&] {
    int64_t now = game->Bundles.GetInitialContentCurrentDownloadedSize();
    EXPECT_TRUE(fetched <= now && now <= all);
    EXPECT_TRUE(game->Queue.InitialContent.IsEmpty() || game->Queue.BackgroundContent.DownloadedCount == 0);
    fetched = now;
    return game->HasInitialContent;
  }));
  EXPECT_EQ(fetched, all);
  for (const auto& [name, item] : Host.Items) {
    if (item.Status == Statuses::InitialContent) EXPECT_TRUE(game->Bundles.Contains(name)) << name;
  }
  auto stats = game->Bundles.GetOrLoadStatsBundle();
  EXPECT_EQ(stats->Load<Engine::TextAsset>("text")->Text(), "staticcontent/statsbundle1");

  EXPECT_TRUE(game->FetchAll());
  // shop/offer is absent, since optional content has to be requested.
  EXPECT_EQ(Fetched(),
            "android ftue/hints scenes/vadov/shelf staticcontent/skillbundle staticcontent/statsbundle ui/one ui/rest "
            "ui/two ");
  // The request uses capitals although the bundle is published in lower case. It counts as a
  // blocker until the bundle has arrived.
  game->Bundles.RequestBundle("Shop/Offer", true, false);
  EXPECT_TRUE(game->Bundles.ContainsBlocker());
  EXPECT_TRUE(game->App.FramesUntil([&] { return !game->Bundles.ContainsBlocker(); }));
  EXPECT_EQ(Fetched(), "shop/offer ");

  IAssetLoader& loader = AssetBundleLoadFacade::AssetLoader();
  loader.Initialize();
  EXPECT_TRUE(game->App.FramesUntil([&] { return loader.IsInitialized(); }));
  loader.LoadSceneAsync("shelf", Engine::SceneMode::Additive);
  EXPECT_TRUE(game->App.FramesUntil([] { return Engine::Scenes::FindObject("Heading") != nullptr; }));

  // A game that is killed now would find these files.
  TestFolder copy;
  // Copied while the game is running, so the copy lacks whatever would be saved on a regular exit.
  std::filesystem::copy(Folder.Path, copy.Path, std::filesystem::copy_options::recursive);
  Host.Items["ui/two"].Text = "2";
  Host.Items["staticcontent/statsbundle"].Text = "2";
  Host.Items.erase("ui/rest");
  Host.Publish("2");
  // The old player must be gone before the next is made, as both use the same manager instances.
  // The assignment alone would construct the new one first.
  game.reset();
  game = std::make_unique<Player>(copy.Path, Host.Address());
  EXPECT_TRUE(game->Start("2"));
  EXPECT_TRUE(game->FetchAll());
  // The manifest is loaded again because ui/rest was removed from it, not because two texts
  // changed.
  EXPECT_EQ(Fetched(), "android staticcontent/statsbundle ui/two ");  // android: the manifest of all
  EXPECT_FALSE(Files::Exists(game->PathOf("ui/rest")));
  // An optional bundle that was downloaded before survives the update, and it wasn't requested
  // again.
  EXPECT_TRUE(game->Bundles.Contains("shop/offer"));
  stats = game->Bundles.GetOrLoadStatsBundle();
  EXPECT_EQ(stats->Load<Engine::TextAsset>("text")->Text(), "staticcontent/statsbundle2");
}

TEST_F(ContentDownloadTest, ADamagedDownloadIsRepeatedUntilItIsComplete) {
  std::string bundle = Host.Pack("ui/one", Host.Items["ui/one"]), wrong = bundle;
  // One flipped bit leaves the length as it was, so nothing but the content can reveal it.
  wrong[600] ^= 1;
  // These faults differ in what gives them away: a broken or silent connection, a wrong checksum,
  // a complete answer that is too short, and a status of 404 despite the right body.
  for (const auto& [name, fault] : std::vector<std::pair<std::string, Page>>{
           {"hanging up", {.Body = bundle, .Then = Fault::Closes, .Sent = 700}},
           {"silent", {.Body = bundle, .Then = Fault::Stalls, .Sent = 700}},
           {"wrong bytes", {.Body = wrong}},
           {"cut off", {.Body = bundle.substr(0, 700)}},
           {"missing", {.Body = bundle, .Status = 404}},
       }) {
    SCOPED_TRACE(name);
    TestFolder folder;
    Host.Publish("1");
    Host.Serve("/bundles/1/android/ui/one", fault);
    // The host and its counts are shared by all rounds of this loop, so the attempts are counted
    // from here.
    int32_t before = Host.Count("/bundles/1/android/ui/one");
    Player game(folder.Path, Host.Address());
    EXPECT_TRUE(game.Start("1"));
    BePatientWith(fault);
    EXPECT_TRUE(game.App.FramesUntil([&] {  // the last attempt comes ten seconds after the others
      return Host.Count("/bundles/1/android/ui/one") >= before + 4 && game.Queue.ActiveRequestsCount() == 0 &&
             game.Bundles.Contains("ui/two");
    }));
    EXPECT_TRUE(game.HasInitialContent);  // the player isn't locked out by one bundle
    EXPECT_FALSE(game.Bundles.Contains("ui/one") || Files::Exists(game.PathOf("ui/one")));
    // Replaces the faulty page. The game then has to fetch the bundle without a new request from
    // the player.
    Host.Publish("1");
    BePatientWith({});
    EXPECT_TRUE(game.App.FramesUntil([&] { return game.Bundles.Contains("ui/one"); }));
  }
}

TEST_F(ContentDownloadTest, AWrongLargeFileIsRarelyDownloadedAgainUnlessNeeded) {
  const std::string path = "/bundles/1/android/ui/one";
  Host.Publish("1");
  // After three attempts at a file of this size the fourth comes much later than the ten seconds
  // in the test above: the count is still 3 after 35 and reaches 4 within the next 10.
  Host.Serve(path, Page{std::string(400'000, 'x')});
  Player game(Folder.Path, Host.Address());
  EXPECT_TRUE(game.Start("1"));
  EXPECT_TRUE(game.App.FramesUntil([&] { return Host.Count(path) == 3 && game.Queue.ActiveRequestsCount() == 0; }));
  // A condition that is never met lets the whole time pass.
  game.App.FramesUntil([] { return false; }, 35, 1);
  EXPECT_EQ(Host.Count(path), 3);
  game.App.FramesUntil([] { return false; }, 10, 1);
  EXPECT_EQ(Host.Count(path), 4);
  IAssetLoader& loader = AssetBundleLoadFacade::AssetLoader();
  loader.Initialize();
  // Somebody needs the bundle now, so the next attempt doesn't wait for the long pause to end.
  loader.LoadAssetAsync("text", {}, "ui/one");
  game.App.FramesUntil([] { return false; }, 3, 1);
  EXPECT_EQ(Host.Count(path), 5);
  int32_t count = 5;
  for (const char* asset : {"text", "picture"}) {  // the player is back, or on another screen that shows part of it
    loader.LoadAssetAsync(asset, {}, "ui/one");
    game.App.FramesUntil([] { return false; }, 12, 1);
    // Each new demand causes exactly one more download, giving 6 and then 7, rather than a series
    // of attempts.
    EXPECT_EQ(Host.Count(path), ++count);
  }
}

TEST_F(ContentDownloadTest, AWrongListIsHarmlessAndFixedByTheNextVersion) {
  Host.Publish("1");
  Host.Publish("2");
  auto entry = [](const std::string& name) {
    // The checksum is that of the content "1" served below, so a mismatch there isn't what keeps
    // the escaping names out.
    auto listed = std::make_shared<BundleEntry>(name, Engine::Crc32({'1'}), 1, "");
    listed->Status = Statuses::InitialContent;
    return listed;
  };
  Host.Serve("/static-content/1/android/ftue/", Page{"1"});  // the same wrong content for each bundle of this list
  Host.PublishList(Types::FtueBundles, "1",
                   Engine::Json::Write(BundleEntryListContainer{
                       {entry("../../escaped"), entry("/tmp/escaped"), entry("ui/one"), entry("ftue/hints")}}));
  Player game(Folder.Path, Host.Address());
  EXPECT_TRUE(game.Start("1"));
  EXPECT_TRUE(game.App.FramesUntil([&] { return Host.Count("/static-content/1/android/ftue/ftue/hints") >= 4; }));
  EXPECT_TRUE(game.HasInitialContent);
  EXPECT_TRUE(game.Bundles.Contains("ui/one"));  // the first of two lists has priority
  game.Bundles.Reset();
  EXPECT_TRUE(game.Start("2"));
  EXPECT_TRUE(game.App.FramesUntil([&] { return game.HasInitialContent; }));
  // From data/AssetBundles the name "../../escaped" would lead to the top of this folder, which
  // the search covers.
  for (const auto& file : std::filesystem::recursive_directory_iterator(Folder.Path)) {
    EXPECT_NE(file.path().filename(), "escaped");
  }
}

TEST_F(ContentDownloadTest, ADamagedStoredListIsReportedAndDownloadedAgain) {
  Host.Publish("1");
  Player game(Folder.Path, Host.Address());
  std::vector<ErrorNotificationMessage> errors;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const auto& message) { errors.push_back(message); });
  EXPECT_TRUE(game.Start("1"));
  for (const char* list : {"bundles/bundles.data", "character_stats/character_stats.data"}) {
    // Cuts the stored list off in the middle of its first key, as an interrupted write might.
    Files::Write(Engine::Device().DataFolder + "/game_content/" + list, "{\"Bun");
    errors.clear();
    game.Bundles.Reset();
    // The result isn't checked here, as this start is the one that meets the damage. It must
    // report it once, and the start after it must succeed with a newly downloaded list.
    game.Start("1");
    ASSERT_EQ(errors.size(), 1u) << list;
    EXPECT_EQ(errors[0].Code, 2805);
    game.Bundles.Reset();
    EXPECT_TRUE(game.Start("1"));
    EXPECT_TRUE(game.App.FramesUntil([&] { return game.HasInitialContent; }));
  }
}

TEST_F(ContentDownloadTest, AFullDiskIsReportedAndDownloadsResumeLater) {
  Host.Publish("1");
  Player game(Folder.Path, Host.Address());
  std::vector<EErrorBehaviour> reported;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const auto& message) { reported.push_back(message.Behaviour); });
  // Holds the bundles back until the lists are stored, so that the shortage hits the bundles.
  game.Queue.PauseDownloads();
  EXPECT_TRUE(game.Start("1"));
  game.App.Frames(3);
  _room = 1500;  // a small file still fits
  game.Queue.ResumeDownloads();
  EXPECT_TRUE(game.App.FramesUntil([&] { return !reported.empty(); }));
  EXPECT_EQ(reported[0], EErrorBehaviour::StorageError);
  EXPECT_FALSE(game.HasInitialContent);
  // No further call is made: the downloads must continue by themselves once there is room. The
  // limit is global, so it also has to be lifted for the tests that follow.
  _room = SIZE_MAX;
  EXPECT_TRUE(game.App.FramesUntil([&] { return game.HasInitialContent; }));
}

TEST_F(ContentDownloadTest, AnEndlessDownloadDoesNotFillTheDisk) {
  Host.Publish("1");
  const EndlessServer endless;
  Player game(Folder.Path, Host.Address());
  Engine::WebRequest::Route("https://cdn/bundles/1/android/ui/one", endless.Address());
  EXPECT_TRUE(game.Start("1"));
  // ui/one is initial content as well, but a transfer that doesn't end must not hold up the rest.
  EXPECT_TRUE(game.App.FramesUntil([&] { return game.HasInitialContent; }));
  EXPECT_FALSE(game.Bundles.Contains("ui/one"));
  EXPECT_TRUE(game.Bundles.Contains("ui/two"));
}

// ---- Killed at any moment

void Play(const std::string& folder, const std::string& host) {  // downloads one version after the other
  Player game(folder, host);
  // Alternates between the versions, 1, 2, 1 and so on, so that there is always something to
  // replace. It ends when a start or a download fails, and otherwise runs until the process is
  // killed.
  for (int round = 0; game.Start(std::to_string(1 + round % 2)) && game.FetchAll(); ++round) game.Bundles.Reset();
}
// Registered before main runs, and googletest takes ownership of the object. The variable exists
// just to make that call.
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(ContentDownloadTest, AKillDuringAnUpdateLeavesNoFalseRecord) {
  for (const char* version : {"1", "2"}) {
    Host.Items["ftue/hints"].Text = version;
    Host.Publish(version);
  }
  TestFolder killed;
  {
    Player game(Folder.Path, Host.Address());
    EXPECT_TRUE(game.Start("1") && game.FetchAll() && game.Start("2"));
    game.App.Frame();  // requests the first bundle
    const std::string path = game.PathOf("ftue/hints"), bundle = Host.Pack("ftue/hints", Host.Items["ftue/hints"]);
    // Polls for up to about ten seconds without running a frame. The new file is then in place
    // while the game has had no chance to react to it, which is the moment to be copied.
    for (int32_t i = 0; i < 10'000 && !(Files::Exists(path) && Files::ReadText(path) == bundle); ++i) usleep(1000);
    std::filesystem::copy(Folder.Path, killed.Path, std::filesystem::copy_options::recursive);
  }
  // Makes Pack below return the bundle of version 1 again; the server's pages stay as they are.
  Host.Items["ftue/hints"].Text = "1";
  Player game(killed.Path, Host.Address());
  // The copied file holds version 2. If the stored list still vouched for it with the entry of
  // version 1, it would be kept instead of being downloaded again.
  EXPECT_TRUE(game.Start("1") && game.FetchAll());
  EXPECT_EQ(Files::ReadText(game.PathOf("ftue/hints")), Host.Pack("ftue/hints", Host.Items["ftue/hints"]));
}

TEST_F(ContentDownloadTest, AfterAKillAllBundlesAreIntactAndDownloadsResume) {
  std::map<std::string, std::set<std::string>> versions;
  for (const char* version : {"1", "2"}) {
    for (auto& [name, item] : Host.Items) {
      // ui/one stays the same in both versions, so its set holds a single bundle, while the others
      // with changed texts hold two.
      if (name != "ui/one") item.Text = version;
      versions[name].insert(Host.Pack(name, item));
    }
    Host.Publish(version);
  }
  auto check = [&] {
    for (const auto& [name, whole] : versions) {
      std::string path = Folder.Path + "/data/AssetBundles/" + name;
      // A missing file is fine after a kill, and so is either version, but a file under its final
      // name must be complete.
      if (Files::Exists(path)) EXPECT_TRUE(whole.contains(Files::ReadText(path))) << name;
    }
  };
  // The usual run does one round; setting LONG_RUNS makes it 40.
  const useconds_t rounds = std::getenv("LONG_RUNS") ? 40 : 1;
  for (useconds_t round = 0; round < rounds && !HasFailure(); ++round) {
    for (useconds_t i = 0; i < 16; ++i) {
      // The delays, in microseconds, go from 0 to 85,785 in steps of 5,719. Each further round
      // shifts them by 143, so 40 rounds fill the gap between two steps. The folder isn't emptied,
      // so each game continues with what the last one left.
      KilledGame::PlayAndKill(Folder.Path, Host, 5'719 * i + 143 * round);
      check();
    }
    Player game(Folder.Path, Host.Address());
    EXPECT_TRUE(game.Start("2"));
    EXPECT_TRUE(game.FetchAll() && game.HasInitialContent);
    for (const auto& [name, item] : Host.Items) {
      // Nobody has requested the optional bundle, so there is no file to compare.
      if (item.Status == Statuses::OptionalContent) continue;
      // Comparing inside EXPECT_TRUE keeps the bundles' binary contents out of the failure
      // message.
      EXPECT_TRUE(Files::ReadText(game.PathOf(name)) == Host.Pack(name, item)) << name;
    }
  }
}

}  // namespace
}  // namespace Quib
