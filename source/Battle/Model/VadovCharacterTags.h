#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/TagManager.h"

namespace Quib::Battle {

// A fighter's tags. Each counts how many effects give it, and knows when it was last given: of two that contradict each
// other the newer wins.
class VadovCharacterTags {
 public:
  VadovCharacterTags() = default;
  explicit VadovCharacterTags(std::span<const Tag> tags) { AddOrIncreaseTag(tags); }

  void AddOrIncreaseTag(Tag tag);
  void AddOrIncreaseTag(std::span<const Tag> tags);
  void DecreaseOrRemoveTag(Tag tag);
  void DecreaseOrRemoveTag(std::span<const Tag> tags);
  void RemoveTag(Tag tag);  // whatever its count

  bool HasTag(Tag tag) const {
    if (tag.Index() < TagManager::WordCount) return (_words[tag.Index() / 64] >> (tag.Index() % 64) & 1) != 0;
    return Find(tag) != nullptr;
  }
  bool HasTag(std::string_view tag) const;
  bool HasTag(std::span<const Tag> tags) const;  // all of them
  bool HasAnyTag(std::span<const Tag> tags) const;
  int32_t GetTagCount(Tag tag) const;
  int32_t GetTagAge(Tag tag) const;  // -1: absent
  int32_t ChangeCount() const { return _changeCount; }
  std::string ToString() const;

 private:
  struct TagInfo {
    Battle::Tag Tag;
    int32_t Count;
    int32_t Age;
  };
  const TagInfo* Find(Tag tag) const;

  static constexpr size_t _usualCount = 16;
  std::vector<TagInfo> _currentTags;
  std::array<uint64_t, (TagManager::WordCount + 63) / 64> _words{};  // the rules' own tags, one bit each
  int32_t _tagAge = 0;
  int32_t _changeCount = 0;
};

}  // namespace Quib::Battle
