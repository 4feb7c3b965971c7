#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

// A segment of bundle names: "characters", below it "family_a", below that "char_1". Letter case in paths doesn't
// matter. The empty path is the node itself.
struct AssetBundleTreeNode {
  using NodeList = std::vector<const AssetBundleTreeNode*>;

  AssetBundleTreeNode* Parent = nullptr;  // null for the root
  Engine::OrderedMap<std::string, std::unique_ptr<AssetBundleTreeNode>, Engine::EqualIgnoringCase> Children;
  std::string LocalPath, FullPath;  // the segment; all from the root down to it

  AssetBundleTreeNode(AssetBundleTreeNode* parent, std::string localPath, std::string fullPath);

  const AssetBundleTreeNode* GetSearchRoot(std::string_view path) const;  // null if there is none
  // False, and nothing is added, for an unknown path.
  bool GetLeaves(std::string_view path, NodeList& leaves) const;
  void GetLeaves(NodeList& leaves) const;
  bool GetChildren(std::string_view path, NodeList& children) const;

  void Print(std::string& text, const std::string& indent, bool last) const;
  std::string ToString() const;
};

// The names of the bundles with characters and animations, to find what there is of a family.
struct AssetBundleTree {
  static std::shared_ptr<AssetBundleTreeNode> CreateFrom(const std::vector<std::string>& bundleNames);
  static std::shared_ptr<AssetBundleTreeNode> MakeTree(const std::vector<std::string>& bundleNames);
  static void GenerateBundleNodes(std::string_view bundleName, AssetBundleTreeNode& root);
};

}  // namespace Quib
