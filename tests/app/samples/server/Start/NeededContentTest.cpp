// Content that the start requires: the player must be told why they have to wait, and once it is available, the game
// must use the real values.
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <sys/syscall.h>

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "engine/core/Json.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "tests/support/StartedGame.h"

// Simulates the free space on the disk. Writing reduces it, and deleting files doesn't increase it again.
static std::atomic<int64_t> _room = INT64_MAX;
extern "C" ssize_t write(int file, const void* data, size_t size) {
  struct stat facts;
  const bool isOnDisk = file > 2 && fstat(file, &facts) == 0 && S_ISREG(facts.st_mode);
  if (isOnDisk && int64_t(size) > _room) {
    errno = ENOSPC;
    return -1;
  }
  if (isOnDisk) _room -= int64_t(size);
  return syscall(SYS_write, file, data, size);
}
extern "C" int statvfs(const char*, struct statvfs* facts) noexcept {
  *facts = {};
  facts->f_frsize = facts->f_bsize = 1;
  facts->f_blocks = facts->f_bfree = facts->f_bavail = size_t(std::max<int64_t>(_room, 0));
  return 0;
}

namespace Quib {
namespace {

using Types = BundleEntry::Types;
using Paths = AssetBundlePaths;

struct NeededContentTest : StartedGame {
  ~NeededContentTest() override { _room = INT64_MAX; }
  void StartAsNewPlayer() {
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    Start();
  }
  bool Reaches(const std::string& state) {  // agrees to the terms on the way, but never retries
    return App->FramesUntil(
               [&, frame = 0]() mutable {
                 if (++frame % 25 == 0 && CanRead("Agree")) Touch("Agree");
                 return Shows(state) || IsHome();
               },
               3000) &&
           Shows(state);
  }
  // Returns the lowest health of all fighters in the next battle.
  int32_t HealthInABattle() {
    std::optional<int32_t> health;
    UnseenBattle::Begins.Add([&](const Battle::BattleInstance& battle) {
      const auto& fighters = battle.VadovModel->AllCharacters;
      const auto healthOf = [](const Battle::VadovCharacter* fighter) { return fighter->Stats.Health.BaseValue(); };
      health = healthOf(*std::ranges::min_element(fighters, {}, healthOf));
    });
    ModePlayer::Begin("campaign");
    App->FramesUntil([&] { return health.has_value(); }, 4000);
    UnseenBattle::Begins.Clear();
    return health.value_or(0);
  }
};

const std::pair<Types, std::string> _needed[] = {{Types::AssetBundles, Paths::MainAssetBundleName},
                                                 {Types::AssetBundles, Paths::AssetPathToBundleName(RegionSetup::Path)},
                                                 {Types::SkillsBundles, Paths::SKILLS_BUNDLE_PATH},
                                                 {Types::StatsBundles, Paths::STATS_BUNDLE_PATH},
                                                 {Types::FtueBundles, Paths::FTUE_BUNDLE_PATH}};

TEST_F(NeededContentTest, AMissingRequiredBundleIsReportedAndAwaited) {
  for (const auto& [type, name] : _needed) {
    SCOPED_TRACE(name);
    Server.InjectFault(ContentHost::BundleFolder(type, Samples::ContentVersion()) + name, Samples::Fault::Fails, 1000);
    StartAsNewPlayer();
    EXPECT_TRUE(Reaches("CONNECTION_LOST"));
    EXPECT_FALSE(GoHome(500));
    Server.ClearFaults();
    ASSERT_TRUE(GoHome());
  }
  EXPECT_GT(HealthInABattle(), 0);
}

TEST_F(NeededContentTest, AnUnreadableBundleCountsAsMissing) {
  const std::string text = "<html>Welcome to our hotel</html>";
  const std::string& version = Samples::ContentVersion();
  const uint32_t check = Engine::Crc32({text.begin(), text.end()});
  auto entry = std::make_shared<BundleEntry>(Paths::STATS_BUNDLE_PATH, check, check, "");
  entry->Status = BundleEntry::Statuses::InitialContent;
  Server.Content().Serve(ContentHost::BundleFolder(Types::StatsBundles, version) + entry->LocalPath, {text});
  Server.Content().PublishList(Types::StatsBundles, version, Engine::Json::Write(BundleEntryListContainer{{entry}}));
  Start();
  EXPECT_TRUE(Reaches("CONNECTION_LOST"));
}

TEST_F(NeededContentTest, ADamagedBundleIsDownloadedAgainSilently) {
  Start();
  ASSERT_TRUE(GoHome());
  for (const auto& [type, name] : _needed) {
    SCOPED_TRACE(name);
    App.reset();
    Samples::PublishContent(Server.Content());  // the server has restarted, too
    Engine::Files::Write(Folder.Path + "/data/AssetBundles/" + name, "<html>Welcome to our hotel</html>");
    Start();
    EXPECT_TRUE(Reaches("HOME"));
  }
}

TEST_F(NeededContentTest, AFullDiskIsReportedAtAnyPointOfTheStart) {
  for (const int64_t room : {0, 50'000, 100'000, 300'000}) {
    SCOPED_TRACE(room);
    StartAsNewPlayer();
    _room = room;
    EXPECT_TRUE(Reaches("STORAGE_ERROR"));
    EXPECT_TRUE(CanRead("There's no space left on your device."));
    _room = INT64_MAX;
    ASSERT_TRUE(GoHome());
  }
  EXPECT_GT(HealthInABattle(), 0);
}

}  // namespace
}  // namespace Quib
