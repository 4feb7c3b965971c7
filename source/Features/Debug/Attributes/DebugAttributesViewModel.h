#pragma once

#include <set>

#include "source/Features/Debug/Attributes/DebugAttributesItem.h"

namespace Engine {
struct Label;
struct Slider;
struct TextInput;
}  // namespace Engine

namespace Quib {

class PlayerItem;

// Sets the level, quality, evolution and promotion of many characters at once.
class DebugAttributesViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IncludeBossesAndBrokenStats, CanInteract;
  PropertyBinding<std::vector<std::shared_ptr<DebugAttributesItemData>>> Items;
  PropertyBinding<std::vector<std::string>> RegionOptions;

  void HandleEnable() override;

  // ---- The listed characters
  void SetRegionOption(const Engine::Any& sortingOption);  // an index of RegionOptions
  Engine::Any GetRegionOption();
  void OnToggleBossesAndBrokenCharacters();

  // ---- The selected characters, listed or not
  void SelectCollection();  // the characters that the player has
  void SelectAll() { Select(true); }
  void UnselectAll() { Select(false); }

  void UpdateValues();  // a slider has moved
  void ExecuteUpgradeRequest();

 private:
  void Initialize();
  void FillRegions();
  void FillItems();
  void SetNameFilter(const std::string& text);
  void Filter();
  void Select(bool isSelected);
  void HandleUpgraded(const std::vector<std::shared_ptr<PlayerItem>>& items, const std::set<std::string>& missing);

  Engine::Ref<Engine::Slider> _levelSlider, _qualitySlider, _evoSlider, _promotionSlider;
  Engine::Ref<Engine::Label> _levelText, _qualityText, _evoText, _promotionText;
  Engine::Ref<Engine::TextInput> _filterInput;
  std::vector<std::string> _filterRegions;  // ids; an empty one: all regions
  std::vector<std::string> _regionIds;      // the region of each entry in RegionOptions
  std::string _currentNameFilter, _currentRegionFilterId;
  bool _initialized = false;
  DESCRIBED(DebugAttributesViewModel)
};

}  // namespace Quib
