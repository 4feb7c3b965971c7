/*
 * Checks how asset paths turn into bundle names and how a tree built from such names answers
 * queries. The path cases are plain string mappings. The tree case builds one tree, queries it and
 * then compares its printed form.
 */
#include "source/Common/Assets/AssetBundleTree.h"

#include <gtest/gtest.h>

#include "source/Common/Assets/AssetBundlePaths.h"

namespace Quib {
namespace {

TEST(AssetBundlePaths, AnAssetsPathDeterminesItsBundle) {
  // The name is lower case, without a leading "Assets/" and cut at the first dot, even one in a
  // folder: "Assets/ui.old/icon.png" gives "ui".
  for (auto [path, bundle] : std::vector<std::pair<std::string, std::string>>{
           {"Assets/characters/hero/model.asset", "characters/hero/model"},
           {"assets/characters/Hero/model.asset", "characters/hero/model"},
           {"UI/x.png", "ui/x"},
           {"Assets/ui.old/icon.png", "ui"},
           {"Assets", "assets"},
           {"", ""},
       }) {
    EXPECT_EQ(AssetBundlePaths::AssetPathToBundleName(path), bundle) << path;
  }
  EXPECT_EQ(AssetBundlePaths::GetVadovSceneBundleName("Arena_A"), "scenes/vadov/arena_a");
}

std::string Paths(const AssetBundleTreeNode::NodeList& nodes) {
  std::string text;
  for (const AssetBundleTreeNode* node : nodes) text += node->FullPath + " ";
  return text;
}

TEST(AssetBundleTree, TheTreeFindsTheBundlesOfAFamily) {
  // The two spellings of char_1 become one leaf, and ui/atlas/y gets no node, so the query for
  // "ui" below fails.
  auto tree = AssetBundleTree::CreateFrom({"characters/family_a/char_2", "Characters/family_a/char_1",
                                           "characters/family_a/char_1", "animations/x", "ui/atlas/y"});
  AssetBundleTreeNode::NodeList found;
  EXPECT_FALSE(tree->GetLeaves("characters/missing", found) || tree->GetChildren("ui", found));
  EXPECT_TRUE(found.empty());
  EXPECT_TRUE(tree->GetChildren("/CHARACTERS/", found));
  EXPECT_EQ(Paths(found), "characters/family_a ");
  found.clear();
  EXPECT_TRUE(tree->GetLeaves("characters", found));
  // Leaves keep the order of the input, char_2 before char_1.
  EXPECT_EQ(Paths(found), "characters/family_a/char_2 characters/family_a/char_1 ");
  EXPECT_EQ(tree->ToString(),
            "\\--\n"
            "   |--characters\n"
            "   |  \\--family_a\n"
            "   |     |--characters/family_a/char_2\n"
            "   |     \\--characters/family_a/char_1\n"
            "   \\--animations\n"
            "      \\--animations/x\n");
}

}  // namespace
}  // namespace Quib
