#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class CharacterDataInfo;
class LiveOpsEventFacade;

// The filters for characters: the values of each category, and which characters have them.
class RosterFilterSets {
 public:
  static constexpr const char *AVAILABLE_CATEGORY = "available", *ARCHETYPE_CATEGORY = "archetype",
                              *REGION_CATEGORY = "region", *THEME_CATEGORY = "theme", *RACE_CATEGORY = "race",
                              *FAMILY_CATEGORY = "character", *FEATURED_CATEGORY = "featured";
  static constexpr const char *UNLOCKED_ID = "roster_filter_tag_unlocked", *LOCKED_ID = "roster_filter_tag_locked",
                              *FAMILY_TAG = "base_character_";
  static constexpr const char* EMPTY_SPACE_IDENTIFIER = "⌂";  // begins values that only fill a place in the grid
  static constexpr int32_t MIN_FEATURED_FILTER_COUNT = 8;

  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;
  using Selection = std::map<std::string, std::set<std::string>>;  // values by category
  struct Category {
    std::string Id;
    std::vector<std::string> Values;  // each value belongs to only one category
  };
  const std::vector<Category>& Categories() const { return _categories; }  // as screens list them
  bool Has(const std::string& category, const std::string& value) const;

  void Read(const Characters& characters, const Engine::Ref<LiveOpsEventFacade>& liveOpsEventFacade);

  // Returns the characters that have, in each category with selected values, at least one of these.
  Characters Filter(const Characters& characters, const Selection& selection) const;
  // Returns the values that would match at least one character, if each replaced the selection in its category.
  std::set<std::string> GetUsefulValues(const Characters& characters, const Selection& selection) const;

 private:
  struct Value {
    std::string Id;
    uint32_t Category;  // as a bit
  };
  struct Wanted {
    std::vector<bool> Values;
    uint32_t Categories = 0;
  };
  void Add(const char* category, const std::string& value);
  void Add(const char* category, const std::string& value, std::vector<size_t>& characterValues);
  Wanted Find(const Selection& selection) const;
  std::vector<size_t> ValuesOf(const CharacterDataInfo& character) const;
  uint32_t MissedBy(const std::vector<size_t>& values, const Wanted& wanted) const;

  std::vector<Category> _categories;
  std::vector<Value> _values;
  std::unordered_map<std::string, size_t> _indexByValue;  // in _values
  // The values of each character, except whether it is unlocked.
  std::unordered_map<std::string, std::vector<size_t>> _byCharacterId;
};

}  // namespace Quib
