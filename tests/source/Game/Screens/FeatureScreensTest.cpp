// The files in Assets in which features list their screens.
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "engine/core/Json.h"
#include "engine/files/Files.h"
#include "tests/support/ShownStates.h"

namespace {

using Names = std::set<std::string>;

// The names, without the ending, of all files with one of these endings.
std::multimap<std::string, std::string> FilesOf(const Names& endings) {
  std::multimap<std::string, std::string> files;
  for (const auto& file : std::filesystem::recursive_directory_iterator("Assets")) {
    if (endings.contains(file.path().extension())) files.emplace(file.path().stem(), file.path());
  }
  return files;
}

Names Twice(const std::vector<std::string>& names) {
  Names known, twice;
  for (const std::string& name : names) {
    if (!known.insert(name).second) twice.insert(name);
  }
  return twice;
}

struct FeatureScreensTest : testing::Test {
  std::vector<Engine::Any> Screens;
  FeatureScreensTest() {
    const auto files = FilesOf({".asset"});
    for (auto [file, end] = files.equal_range("screens"); file != end; ++file) {
      const Engine::Any asset = Engine::Json::Parse(Engine::Files::ReadText(file->second));
      for (const Engine::Any& screen : asset["SceneMap"].Get<Engine::ValueList>()) Screens.push_back(screen);
    }
  }
};

TEST_F(FeatureScreensTest, EachSceneExistsAndHasAUniqueName) {
  std::vector<std::string> scenes;
  for (const auto& [name, path] : FilesOf({".scene"})) scenes.push_back(name);
  EXPECT_EQ(Twice(scenes), Names());  // the second one would never be found
  for (const Engine::Any& screen : Screens) {
    const std::string scene = screen["Scene"].ToText();
    EXPECT_TRUE(scene.empty() || std::ranges::count(scenes, scene) > 0) << scene;
  }
}

TEST_F(FeatureScreensTest, EachStateHasAViewAndLoadsNoSceneTwice) {
  const Names shown = Quib::ShownStatesIn("Assets");
  std::vector<std::string> scenes;  // a state may bring several
  for (const Engine::Any& screen : Screens) {
    const std::string state = screen["UIState"].ToText();
    EXPECT_TRUE(shown.contains(state)) << state << " would leave the player in the dark.";
    scenes.push_back(state + " " + screen["Scene"].ToText());
  }
  EXPECT_EQ(Twice(scenes), Names());
}

}  // namespace
