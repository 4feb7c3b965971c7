#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "source/Battle/Skills/TagManager.h"

namespace Quib::Battle {

// A fighter's tags. Each one stores how many effects have added it, and when it was last added: if two tags contradict
// each other, the newer one counts.
class VadovCharacterTags {
 public:
  VadovCharacterTags() = default;
  explicit VadovCharacterTags(std::span<const Tag> tags) { AddOrIncreaseTag(tags); }

  void AddOrIncreaseTag(Tag tag);
  void AddOrIncreaseTag(std::span<const Tag> tags);
  void DecreaseOrRemoveTag(Tag tag);
  void DecreaseOrRemoveTag(std::span<const Tag> tags);
  void RemoveTag(Tag tag);  // whatever its count

  bool HasTag(Tag tag) const { return Find(tag) != nullptr; }
  bool HasTag(std::string_view tag) const;
  bool HasTag(std::span<const Tag> tags) const;  // all of the tags
  bool HasAnyTag(std::span<const Tag> tags) const;
  int32_t GetTagCount(Tag tag) const;
  int32_t GetTagAge(Tag tag) const;  // the higher, the newer; -1: absent
  std::string ToString() const;

 private:
  struct TagInfo {
    int32_t Count = 0;
    int32_t Age = 0;       // when it was last added: the higher, the later
    int32_t FirstAge = 0;  // when it was first added
  };
  static bool IsWord(Tag tag) { return tag.Index() < TagManager::WordCount; }
  const TagInfo* Find(Tag tag) const {
    if (!IsWord(tag)) return FindOther(tag);
    const TagInfo& info = _words[size_t(tag.Index())];
    return info.Count > 0 ? &info : nullptr;
  }
  const TagInfo* FindOther(Tag tag) const;
  TagInfo& FindOrAddOther(Tag tag);

  static constexpr size_t _usualCount = 16;
  std::array<TagInfo, TagManager::WordCount> _words;  // the rules' own tags, by number
  std::vector<std::pair<Tag, TagInfo>> _otherTags;
  int32_t _tagAge = 0;  // how often any tag was added
};

}  // namespace Quib::Battle
