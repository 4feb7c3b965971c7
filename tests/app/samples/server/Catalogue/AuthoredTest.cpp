// The authored records of the sample server, which each feature extends in files of its own.
#include <gtest/gtest.h>

#include <filesystem>

#include "app/samples/server/World.h"
#include "engine/core/Error.h"
#include "protocol/game_models.h"
#include "tests/support/TestFolder.h"

namespace Quib::Samples {
namespace {

struct AuthoredTest : testing::Test {
  TestFolder Folder;
  const std::filesystem::path Project = std::filesystem::current_path();

  void SetUp() override { std::filesystem::current_path(Folder.Path); }
  void TearDown() override { std::filesystem::current_path(Project); }
  void Write(const std::string& file, const std::string& text) { Folder.Write("Assets/Samples/game/" + file, text); }
  static std::string Error() {
    try {
      Authored<Client::TListModelsResponse>("catalogue");
      return "";
    } catch (const Engine::Error& error) { return error.what(); }
  }
};

TEST_F(AuthoredTest, FeaturesAddToListsAndToRecords) {
  Write("catalogue.json", R"({ "DataModelVersion": "3", "BankListResponse": { "BankList": [{ "Id": "one" }] } })");
  Write("Raids/catalogue.json", R"({ "BankListResponse": { "BankList": [{ "Id": "two" }] } })");
  Write("Arena/catalogue.json", R"({ "AssetListResponse": { "AssetList": [{ "Id": "flag" }] } })");
  const auto all = Authored<Client::TListModelsResponse>("catalogue");
  EXPECT_EQ(all.DataModelVersion, "3");
  ASSERT_EQ(all.BankListResponse->BankList.size(), 2u);
  EXPECT_EQ(all.BankListResponse->BankList.at(1).Id, "two");
  EXPECT_EQ(all.AssetListResponse->AssetList.size(), 1u);
}

TEST_F(AuthoredTest, AnErrorMessageNamesTheFile) {
  Write("catalogue.json", R"({ "DataModelVersion": "3" })");
  Write("Raids/catalogue.json", R"({ "DataModelVersion": "4" })");
  EXPECT_NE(Error().find("Raids/catalogue.json"), std::string::npos) << Error();
  Write("Raids/catalogue.json", R"({ "Nonsense": 4 })");
  EXPECT_NE(Error().find("no Nonsense"), std::string::npos) << Error();
}

}  // namespace
}  // namespace Quib::Samples
