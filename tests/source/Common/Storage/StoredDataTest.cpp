#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "tests/support/TestFolder.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;
using Disk = QuibDiskPersistenceService;

struct StoredDataTest : testing::Test {
  TestFolder Folder;
  Engine::Application App{{.Data = Folder.Path}};
  ClientDataStorage Storage;
  AccountDataProvider& Account = Storage.AccountDataProvider;
  const LoginData Ann{.Owner = "ann-7", .Login = "ann-login", .Password = "ann-password"};
  const LoginData Bea{.Owner = "bea-8", .Login = "bea-login", .Password = "bea-password"};

  void KillAndStart() const { Engine::Preferences::Open(Folder.Path); }  // what was not saved is lost
  std::string AllFiles() const {
    std::string all;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folder.Path)) {
      if (file.is_regular_file()) all += Engine::Files::ReadText(file.path());
    }
    return all;
  }
};

// ---- Accounts

TEST_F(StoredDataTest, AnAccountSurvivesAKillAndItsCredentialsAreEncrypted) {
  bool isSaved = false;
  Account.SaveLogin(Ann, [&] { isSaved = true; });
  Account.SaveAccessToken("ann-token");
  Account.SavePlayerInfo({.Name = "Ann", .Rating = 4, .TitleId = "", .Level = 5});
  Storage.AppleSignInDataProvider.SaveUserToken("apple-token");
  Storage.AppleSignInDataProvider.SaveUserAuthorizationCode("apple-code");
  Storage.Save();
  KillAndStart();
  EXPECT_TRUE(isSaved);
  EXPECT_EQ(Account.GetLogin(), Ann);
  EXPECT_EQ(Account.GetAccessToken(), "ann-token");
  EXPECT_EQ(Account.GetPlayerInfo(), (PlayerInfo{.Name = "Ann", .Rating = 4, .TitleId = "", .Level = 5}));
  EXPECT_EQ(Storage.AppleSignInDataProvider.GetUserToken(), "apple-token");
  for (const char* secret : {"ann-login", "ann-password", "ann-token", "apple-token", "apple-code"}) {
    EXPECT_EQ(AllFiles().find(secret), std::string::npos) << secret;
  }
}

TEST_F(StoredDataTest, AnotherPlayersLoginRemovesTheFirstPlayersData) {
  Account.SaveLogin(Ann);
  Account.SaveAccessToken("ann-token");
  Account.SavePlayerInfo({.Name = "Ann"});
  Account.SaveLogin(Ann);  // the same once more: all stays
  EXPECT_TRUE(Account.HasAccessToken());
  Account.SaveLogin(Bea);
  KillAndStart();
  EXPECT_EQ(Account.GetLogin(), Bea);
  EXPECT_FALSE(Account.HasAccessToken());
  EXPECT_EQ(Account.GetPlayerInfo(), std::nullopt);
}

static int32_t _forgotten = 0;
static const AccountDataProvider::Memory _memory([] { ++_forgotten; });

TEST_F(StoredDataTest, DeletingAnAccountKeepsTheDevicesSettings) {
  Account.SaveLogin(Ann);
  Account.SavePlayerInfo({.Name = "Ann"});
  Account.SavePlayerNameSet();
  Preferences::SetBool(EPersistentDataKey::EnableMusic, false);
  Storage.GameConfigDataProvider.SetDefaultLanguage("fr");
  Account.DeleteAccount();
  KillAndStart();
  EXPECT_EQ(Account.GetLogin(), std::nullopt);
  EXPECT_FALSE(Account.HasSetPlayerName());
  EXPECT_EQ(AllFiles().find("Ann"), std::string::npos);
  EXPECT_FALSE(Preferences::GetBool(EPersistentDataKey::EnableMusic, true));
  EXPECT_EQ(Storage.GameConfigDataProvider.GetDefaultLanguage(), "fr");
  EXPECT_EQ(_forgotten, 1);
}

// ---- Preferences

TEST_F(StoredDataTest, EntriesBelongToTheirEnvironment) {
  Preferences::SetInt(EPersistentDataKey::ConfigBattleSpeed, 2);
  EXPECT_EQ(Preferences::GetInt("ConfigBattleSpeed"), 2);  // the same text is the same entry
  QuibServiceConfiguration::Instance().EnvironmentPrefix += "other";
  EXPECT_FALSE(Preferences::HasSavedData(EPersistentDataKey::ConfigBattleSpeed));
}

TEST_F(StoredDataTest, FlagsListsAndObjectsAreRestored) {
  Preferences::SetInt("flag", 5);
  EXPECT_TRUE(Preferences::GetBool("flag"));
  Preferences::SetInt("flag", -1);
  EXPECT_FALSE(Preferences::GetBool("flag", true));

  EXPECT_TRUE(Preferences::GetStringArray("list", '|').empty());
  Preferences::SetString("list", "a||b|");
  EXPECT_EQ(Preferences::GetStringArray("list", '|'), (std::vector<std::string>{"a", "", "b", ""}));

  using Counts = std::map<std::string, int32_t>;
  Preferences::SetObject("object", Counts{{"a", 1}, {"b", 2}});
  Preferences::SetObject("object", {});
  EXPECT_EQ(Preferences::GetObject<Counts>("object"), (Counts{{"a", 1}, {"b", 2}}));
  for (const char* damaged : {"", "0", "XY", "0A1B"}) {
    Preferences::SetString("object", damaged);
    EXPECT_EQ(Preferences::GetObject("object", Counts{{"c", 3}}), (Counts{{"c", 3}})) << damaged;
  }
}

// ---- Files

TEST_F(StoredDataTest, AFileContainsOneObject) {
  const std::vector<std::string> teams{"red", "blue"};
  std::vector<std::string> read{"old"};
  EXPECT_FALSE(Disk::TryLoadBinaryData("teams", read, false));
  EXPECT_TRUE(read.empty());
  ASSERT_TRUE(Disk::TrySaveBinaryData("new/folder/teams", teams, true));
  EXPECT_FALSE(Disk::FileExists("new/folder/teams", false));
  Engine::Files::Append(Disk::GetFilePath("new/folder/teams", true), "what follows it");
  EXPECT_TRUE(Disk::TryLoadBinaryData("new/folder/teams", read, true));
  EXPECT_EQ(read, teams);

  EXPECT_FALSE(Disk::TrySaveBinaryData("new", {}, false));          // no object
  EXPECT_FALSE(Disk::TrySaveBinaryData("teams/in", teams, false));  // "teams" is a file, so it can't contain anything
  EXPECT_FALSE(Disk::ParseBinaryData(Engine::Bytes{1, 2, 3}, read));
  EXPECT_TRUE(Disk::DeleteBinaryData("new/folder/teams", true));
  EXPECT_TRUE(Disk::DeleteBinaryData("new/folder/teams", true));
}

}  // namespace Quib
