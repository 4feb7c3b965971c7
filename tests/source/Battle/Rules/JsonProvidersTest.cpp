#include "source/Battle/DataImport/JsonProviders.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <thread>

#include "source/Battle/DataImport/JsonVadovDataUtility.h"
#include "source/Battle/Skills/ISkill.h"
#include "tests/support/TestFolder.h"

using namespace Quib::Battle;

struct JsonSkillDataProviderTest : testing::Test {
  JsonSkillDataProviderTest() {
    Write("fox_1_bite", R"(},{"SkillId":""},{"SkillId":"fox_2_run")");
    Folder.Write("secret.json", R"({"SkillList":[{"SkillId":"../secret"}]})");
    Provider.OnErrorSkillFileNotFound().Add([this](const std::string& error) { Errors.push_back(error); });
  }
  void Write(const std::string& id, const std::string& more = "") {
    Folder.Write("skills/ac_fox.json", R"({"SkillList":[{"SkillId":")" + id + '"' + more + "}]}");
  }
  TestFolder Folder;
  JsonSkillDataProvider Provider{"7", Folder.Path + "/skills", EngineJsonParserWrapper::Instance()};
  std::vector<std::string> Errors;
};

// Rules compare skills by their address. So the provider must keep returning the object that battles already use.
TEST_F(JsonSkillDataProviderTest, SkillsStayTheSameObjects) {
  std::vector<std::shared_ptr<const ISkill>> skills;
  Provider.GetSkills({"fox_2_run", "fox_3_none", "fox_1_bite"}, skills);
  ASSERT_EQ(skills.size(), 3u);
  EXPECT_EQ(skills[0]->Id, "fox_2_run");
  EXPECT_EQ(skills[1], nullptr);
  Write("fox_3_none");
  EXPECT_EQ(Provider.GetSkill("fox_3_none"), nullptr);
  const std::shared_ptr<const ISkill>& bite = Provider.GetSkill("FOX_1_Bite");
  EXPECT_EQ(bite, skills[2]);
  EXPECT_TRUE(Errors.empty());

  Provider.ClearCache();
  EXPECT_TRUE(Provider.GetSkill("fox_3_none"));
  EXPECT_EQ(Provider.GetSkill("fox_1_bite"), nullptr);
  EXPECT_EQ(bite, skills[2]) << "battles still refer to it";
}

TEST_F(JsonSkillDataProviderTest, BattlesOnAllThreadsShareTheSkills) {
  std::vector<std::shared_ptr<const ISkill>> found(8);
  {
    std::vector<std::jthread> threads;
    for (auto& skill : found) threads.emplace_back([&] { skill = Provider.GetSkill("fox_1_bite"); });
  }
  EXPECT_TRUE(found[0]);
  EXPECT_EQ(std::ranges::count(found, found[0]), 8);
}

TEST_F(JsonSkillDataProviderTest, AMissingSkillIsReportedOnce) {
  EXPECT_EQ(Provider.GetSkill("owl_1_hoot"), nullptr);
  ASSERT_EQ(Errors.size(), 1u);
  EXPECT_EQ(Errors[0], "Could not find skill 'owl_1_hoot' because skill file '" + Folder.Path +
                           "/skills/ac_owl.json' was not found.");
  EXPECT_EQ(Provider.GetSkill("/../../secret"), nullptr);
  EXPECT_EQ(Errors.size(), 2u);
  Folder.Write("skills/ac_owl.json", "{");
  EXPECT_THROW(Provider.GetSkill("owl_1_hoot"), Engine::FormatError);
}

TEST(JsonVadovDataUtilityTest, SkillsAreGroupedByTheTextBeforeTheLastNumber) {
  for (auto [id, group] : {std::pair("fox_strike_2", "ac_fox_strike"), std::pair("fox_strike_2_up", "ac_fox_strike"),
                           std::pair("fox_guard", "ac_fox_guard"), std::pair("fox_1_strike_10", "ac_fox_1_strike")}) {
    EXPECT_EQ(JsonSkillDataProvider::GetSkillGroupKey(id), group);
  }
  EXPECT_THROW(JsonSkillDataProvider::GetSkillGroupKey("fox2_strike"), Engine::ArgumentError);
  auto folders = JsonVadovDataUtility::Stats::Paths::GetFolders("/data", "/shipped", "/kept");
  EXPECT_EQ(folders.EditorStreamingVersionFolder, "/data/StreamingAssets/VadovData/");
  EXPECT_EQ(folders.PersistentContentFolder, "/kept/VadovData/Stats/");
}
