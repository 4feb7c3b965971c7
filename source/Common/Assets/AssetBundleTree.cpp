#include "source/Common/Assets/AssetBundleTree.h"

#include <ranges>

namespace Quib {

static std::vector<std::string> Segments(std::string_view path) {
  std::vector<std::string> segments;
  for (auto part : std::views::split(path, '/')) {
    if (!part.empty()) segments.emplace_back(part.begin(), part.end());
  }
  return segments;
}

AssetBundleTreeNode::AssetBundleTreeNode(AssetBundleTreeNode* parent, std::string localPath, std::string fullPath)
    : Parent(parent), LocalPath(std::move(localPath)), FullPath(std::move(fullPath)) {}

const AssetBundleTreeNode* AssetBundleTreeNode::GetSearchRoot(std::string_view path) const {
  const AssetBundleTreeNode* node = this;
  for (const std::string& segment : Segments(path)) {
    auto child = node->Children.find(segment);
    if (child == node->Children.end()) return nullptr;
    node = child->second.get();
  }
  return node;
}

bool AssetBundleTreeNode::GetLeaves(std::string_view path, NodeList& leaves) const {
  const AssetBundleTreeNode* root = GetSearchRoot(path);
  if (root) root->GetLeaves(leaves);
  return root != nullptr;
}
void AssetBundleTreeNode::GetLeaves(NodeList& leaves) const {
  if (Children.empty()) leaves.push_back(this);
  for (const auto& [segment, child] : Children) child->GetLeaves(leaves);
}

bool AssetBundleTreeNode::GetChildren(std::string_view path, NodeList& children) const {
  const AssetBundleTreeNode* root = GetSearchRoot(path);
  if (!root) return false;
  for (const auto& [segment, child] : root->Children) children.push_back(child.get());
  return true;
}

void AssetBundleTreeNode::Print(std::string& text, const std::string& indent, bool last) const {
  text += indent + (last ? "\\--" : "|--") + (Children.empty() ? FullPath : LocalPath) + "\n";
  size_t left = Children.size();
  for (const auto& [segment, child] : Children) child->Print(text, indent + (last ? "   " : "|  "), --left == 0);
}
std::string AssetBundleTreeNode::ToString() const {
  std::string text;
  Print(text, "", true);
  return text;
}

// ---- The tree

std::shared_ptr<AssetBundleTreeNode> AssetBundleTree::CreateFrom(const std::vector<std::string>& bundleNames) {
  return MakeTree(bundleNames);
}
std::shared_ptr<AssetBundleTreeNode> AssetBundleTree::MakeTree(const std::vector<std::string>& bundleNames) {
  auto root = std::make_shared<AssetBundleTreeNode>(nullptr, "", "");
  for (const std::string& name : bundleNames) GenerateBundleNodes(name, *root);
  return root;
}

void AssetBundleTree::GenerateBundleNodes(std::string_view bundleName, AssetBundleTreeNode& root) {
  if (bundleName.find("characters") == std::string::npos && bundleName.find("animations") == std::string::npos) return;
  AssetBundleTreeNode* node = &root;
  for (const std::string& segment : Segments(bundleName)) {
    auto& child = node->Children[segment];
    if (!child) {
      std::string fullPath = node->FullPath.empty() ? segment : node->FullPath + "/" + segment;
      child = std::make_unique<AssetBundleTreeNode>(node, segment, fullPath);
    }
    node = child.get();
  }
}

}  // namespace Quib
