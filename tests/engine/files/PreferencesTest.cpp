#include "engine/files/Preferences.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <future>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "tests/support/TestFolder.h"

using namespace Engine;

struct PreferencesTest : testing::TestWithParam<bool> {
  PreferencesTest() { Preferences::Open(Folder.Path); }
  ~PreferencesTest() override { Preferences::Open(""); }
  static Preferences& Tested() { return GetParam() ? Preferences::Protected() : Preferences::Plain(); }
  std::string File() const { return Folder.Path + (GetParam() ? "/protected.preferences" : "/preferences.json"); }
  TestFolder Folder;
};
INSTANTIATE_TEST_SUITE_P(Both, PreferencesTest, testing::Bool());

TEST_P(PreferencesTest, PreferencesSurviveARestartWithTheirTypes) {
  Tested().SetInt("level", 3);
  Tested().SetFloat("volume", 2);
  Tested().SetFloat("odd", INFINITY);
  Tested().SetText("token", "s3cret \xF0\x9F\x98\x80");
  Tested().SetText("token", std::nullopt);
  Tested().SetText("empty", "");
  Tested().SetText("gone", "x");
  Tested().Remove("gone");
  Preferences::Save();
  EXPECT_EQ(Files::ReadText(File()).find("s3cret") == std::string::npos, GetParam());
  Preferences::Open(Folder.Path);
  EXPECT_EQ(Tested().GetInt("level"), 3);
  EXPECT_EQ(Tested().GetFloat("level", 7), 7);
  EXPECT_EQ(Tested().GetFloat("volume"), 2);
  EXPECT_EQ(Tested().GetInt("volume", -1), -1);
  EXPECT_EQ(Tested().GetFloat("odd"), INFINITY);
  EXPECT_EQ(Tested().GetText("token"), "s3cret \xF0\x9F\x98\x80");
  EXPECT_EQ(Tested().GetText("empty", "x"), "");
  EXPECT_FALSE(Tested().Has("gone"));
  EXPECT_EQ(Tested().GetText("gone"), std::nullopt);
  Tested().SetText("level", "now a text");
  EXPECT_EQ(Tested().GetInt("level"), 0);
}

// A guest's account is stored nowhere else.
TEST_P(PreferencesTest, OneDamagedOrLostPreferencesFileLosesNothing) {
  using Fault = void (*)(const std::string& file);
  const Fault flips = [](const std::string& file) {
    Bytes content = Files::ReadBytes(file);
    content[content.size() / 2] = 0xFF;
    Files::Write(file, content);
  };
  const Fault cuts = [](const std::string& file) { Files::Write(file, Files::ReadText(file).substr(0, 5)); };
  const Fault loses = [](const std::string& file) { Files::Delete(file); };
  const Fault blocks = [](const std::string& file) {
    Files::Delete(file);
    Files::Write(file + "/folder in its place", "");
  };
  int32_t account = 1;
  for (const Fault fault : {flips, cuts, loses, blocks}) {
    for (std::string name : {"", ".key", ".copy", ".copy.key"}) {
      if (name.ends_with(".key") && !GetParam()) continue;
      Tested().SetInt("account", ++account);
      Preferences::Save();
      fault(File() + name);
      // The first start ends without saving, as if the game had been killed.
      for (int32_t start = 0; start < 2; ++start) {
        Preferences::Open(Folder.Path);
        EXPECT_EQ(Tested().GetInt("account"), account) << name;
      }
    }
  }
}

TEST_P(PreferencesTest, ADamagedFileIsReportedAndKept) {
  Tested().SetInt("level", 3);
  Preferences::Save();
  Bytes damaged = Files::ReadBytes(File());
  damaged.resize(damaged.size() - 5);
  for (const char* name : {"", ".copy"}) Files::Write(File() + name, damaged);
  Log::Clear();
  Preferences::Open(Folder.Path);
  ASSERT_EQ(Log::Lines().size(), 2u);
  EXPECT_NE(Log::Lines()[0].Text.find(File()), std::string::npos);
  EXPECT_FALSE(Tested().Has("level"));
  Tested().SetInt("level", 4);
  Preferences::Save();
  Preferences::Open(Folder.Path);
  EXPECT_EQ(Tested().GetInt("level"), 4);
  EXPECT_EQ(Files::ReadBytes(File() + ".damaged"), damaged);
}

TEST(Preferences, AFailedSaveIsTriedAgain) {
  TestFolder folder;
  Files::Write(folder.Path + "/blocked", "");
  Preferences::Open(folder.Path + "/blocked");  // a file instead of a folder
  Preferences::Plain().SetInt("a", 1);
  Log::Clear();
  std::future<int32_t> reading;
  Log::Written().Add([&](const LogLine&) {  // a log listener may read preferences, so no lock may be held here
    reading = std::async(std::launch::async, [] { return Preferences::Plain().GetInt("a"); });
    EXPECT_EQ(reading.wait_for(std::chrono::seconds(10)), std::future_status::ready);
  });
  Preferences::Save();
  EXPECT_EQ(Log::Lines().size(), 1u);
  Log::Clear();
  Files::Delete(folder.Path + "/blocked");
  Preferences::Save();
  Preferences::Open(folder.Path + "/blocked");
  EXPECT_EQ(Preferences::Plain().GetInt("a"), 1);
  Preferences::Open("");
}

TEST(Preferences, OnlyTheOwnerCanReadTheKeyOfThePreferences) {
  TestFolder folder;
  Preferences::Open(folder.Path);
  Preferences::Protected().SetInt("a", 1);
  Preferences::Save();
  struct stat facts{};
  ASSERT_EQ(stat((folder.Path + "/protected.preferences.key").c_str(), &facts), 0);
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
  Preferences::Open("");
}
