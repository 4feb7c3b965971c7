#include "source/Battle/Model/VadovCharacterTags.h"

#include <algorithm>

namespace Quib::Battle {

void VadovCharacterTags::AddOrIncreaseTag(Tag tag) {
  auto* known = const_cast<TagInfo*>(Find(tag));
  if (_currentTags.empty()) _currentTags.reserve(_usualCount);
  if (!known) known = &_currentTags.emplace_back(TagInfo{tag, 0, 0});
  ++known->Count;
  known->Age = _tagAge++;
  ++_changeCount;
  if (tag.Index() < TagManager::WordCount) _words[size_t(tag.Index() / 64)] |= uint64_t(1) << (tag.Index() % 64);
}

void VadovCharacterTags::AddOrIncreaseTag(std::span<const Tag> tags) {
  for (Tag tag : tags) AddOrIncreaseTag(tag);
}

void VadovCharacterTags::DecreaseOrRemoveTag(Tag tag) {
  auto* known = const_cast<TagInfo*>(Find(tag));
  if (known && --known->Count <= 0) RemoveTag(tag);
  ++_changeCount;
}

void VadovCharacterTags::DecreaseOrRemoveTag(std::span<const Tag> tags) {
  for (Tag tag : tags) DecreaseOrRemoveTag(tag);
}

void VadovCharacterTags::RemoveTag(Tag tag) {
  ++_changeCount;
  std::erase_if(_currentTags, [&](const TagInfo& info) { return info.Tag == tag; });
  if (tag.Index() < TagManager::WordCount) _words[size_t(tag.Index() / 64)] &= ~(uint64_t(1) << (tag.Index() % 64));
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
  std::string text = " - Tags:\n";
  for (const TagInfo& info : _currentTags) {
    text += "  * " + info.Tag.Text() + ": " + std::to_string(info.Count) + " - Age: " + std::to_string(info.Age) + "\n";
  }
  return text;
}

const VadovCharacterTags::TagInfo* VadovCharacterTags::Find(Tag tag) const {
  for (const TagInfo& info : _currentTags) {
    if (info.Tag == tag) return &info;
  }
  return nullptr;
}

}  // namespace Quib::Battle
