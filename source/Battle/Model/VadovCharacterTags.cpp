#include "source/Battle/Model/VadovCharacterTags.h"

#include <algorithm>

namespace Quib::Battle {

void VadovCharacterTags::AddOrIncreaseTag(Tag tag) {
  TagInfo& info = IsWord(tag) ? _words[size_t(tag.Index())] : FindOrAddOther(tag);
  if (info.Count++ == 0) info.FirstAge = _tagAge;
  info.Age = _tagAge++;
}

void VadovCharacterTags::AddOrIncreaseTag(std::span<const Tag> tags) {
  for (Tag tag : tags) AddOrIncreaseTag(tag);
}

void VadovCharacterTags::DecreaseOrRemoveTag(Tag tag) {
  auto* known = const_cast<TagInfo*>(Find(tag));
  if (known && --known->Count <= 0) RemoveTag(tag);
}

void VadovCharacterTags::DecreaseOrRemoveTag(std::span<const Tag> tags) {
  for (Tag tag : tags) DecreaseOrRemoveTag(tag);
}

void VadovCharacterTags::RemoveTag(Tag tag) {
  if (IsWord(tag)) {
    _words[size_t(tag.Index())] = TagInfo();
  } else {
    std::erase_if(_otherTags, [&](const auto& other) { return other.first == tag; });
  }
}

bool VadovCharacterTags::HasTag(std::string_view tag) const {
  std::optional<Tag> known = Tag::Find(tag);
  return known && HasTag(*known);
}

bool VadovCharacterTags::HasTag(std::span<const Tag> tags) const {
  return std::ranges::all_of(tags, [&](Tag tag) { return HasTag(tag); });
}

bool VadovCharacterTags::HasAnyTag(std::span<const Tag> tags) const {
  return std::ranges::any_of(tags, [&](Tag tag) { return HasTag(tag); });
}

int32_t VadovCharacterTags::GetTagCount(Tag tag) const {
  const TagInfo* known = Find(tag);
  return known ? known->Count : 0;
}

int32_t VadovCharacterTags::GetTagAge(Tag tag) const {
  const TagInfo* known = Find(tag);
  return known ? known->Age : -1;
}

std::string VadovCharacterTags::ToString() const {
  std::vector<std::pair<Tag, TagInfo>> tags = _otherTags;
  for (size_t i = 0; i < _words.size(); ++i) {
    if (_words[i].Count > 0) tags.emplace_back(TagManager::GetWord(int32_t(i)), _words[i]);
  }
  std::ranges::sort(tags, {}, [](const auto& one) { return one.second.FirstAge; });
  std::string text = " - Tags:\n";
  for (const auto& [tag, info] : tags) {
    text += "  * " + tag.Text() + ": " + std::to_string(info.Count) + " - Age: " + std::to_string(info.Age) + "\n";
  }
  return text;
}

const VadovCharacterTags::TagInfo* VadovCharacterTags::FindOther(Tag tag) const {
  for (const auto& [other, info] : _otherTags) {
    if (other == tag) return &info;
  }
  return nullptr;
}

VadovCharacterTags::TagInfo& VadovCharacterTags::FindOrAddOther(Tag tag) {
  if (const TagInfo* known = FindOther(tag)) return *const_cast<TagInfo*>(known);
  if (_otherTags.empty()) _otherTags.reserve(_usualCount);
  return _otherTags.emplace_back(tag, TagInfo()).second;
}

}  // namespace Quib::Battle
