// Texts and scenes are in the folders of all features, and of several with the same name only the first is ever found.
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "app/samples/game/GameBundles.h"

TEST(TextsTest, EachTextKeyIsUnique) {
  std::istringstream lines(Quib::AllTexts());
  std::set<std::string> keys, twice;
  for (std::string line; std::getline(lines, line);) {
    const std::string key = line.substr(0, line.find('|'));
    if (!keys.insert(key).second) twice.insert(key);
  }
  EXPECT_GT(keys.size(), 100u);
  EXPECT_EQ(twice, std::set<std::string>());
}

TEST(ScenesTest, EachSceneNameIsUnique) {
  std::set<std::filesystem::path> names, twice;
  for (const auto& file : std::filesystem::recursive_directory_iterator("Assets")) {
    if (file.path().extension() == ".scene" && !names.insert(file.path().stem()).second) twice.insert(file.path());
  }
  EXPECT_GT(names.size(), 20u);
  EXPECT_EQ(twice, std::set<std::filesystem::path>());
}
