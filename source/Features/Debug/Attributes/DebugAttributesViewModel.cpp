#include "source/Features/Debug/Attributes/DebugAttributesViewModel.h"

#include "engine/core/Text.h"
#include "engine/ui/Controls.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Debug/Menu/DebugGenericFacade.h"
#include "source/Game/BattleData/StatsDataAsset.h"
#include "source/Game/BattleData/VadovCharacterDataProvider.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DebugAttributesViewModel, ViewModel, IncludeBossesAndBrokenStats, CanInteract, Items, RegionOptions,
         SetRegionOption, GetRegionOption, OnToggleBossesAndBrokenCharacters, SelectCollection, SelectAll, UnselectAll,
         UpdateValues, ExecuteUpgradeRequest, _levelSlider, _qualitySlider, _evoSlider, _promotionSlider, _levelText,
         _qualityText, _evoText, _promotionText, _filterInput, _filterRegions);

// The menu can be opened before the login, when there are no characters yet.
void DebugAttributesViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  CanInteract = true;
  if (!_initialized && The<CharacterFacade>()) Initialize();
  Filter();
}

void DebugAttributesViewModel::Initialize() {
  _initialized = true;
  for (auto& slider : {_levelSlider, _evoSlider, _qualitySlider}) {
    slider->SetMin(1);
    slider->SetValue(1);
  }
  SetNameFilter(_filterInput->Text());
  _filterInput->Ended.Add(Engine::Bind<&DebugAttributesViewModel::SetNameFilter>(this));
  FillRegions();
  FillItems();
  UpdateValues();
}

// ---- The listed characters

void DebugAttributesViewModel::FillRegions() {
  const auto regions = The<RegionFacade>();
  const auto texts = The<LocalizationService>();
  std::vector<std::string> captions;
  for (const std::string& id : _filterRegions) {
    const auto region = regions->GetRegion(id);
    if (!id.empty() && (!region || region->Name().empty())) continue;
    captions.push_back(Engine::ToUpper(id.empty() ? texts->GetLocalize("ui_text_collection_overview_all")
                                                  : regions->GetRegionNameFormatted(Engine::ToLower(region->Name()))));
    _regionIds.push_back(id);
  }
  RegionOptions = captions;
}

static bool IsOrdinary(const GICharacter& character) {
  return !StringUtils::Contains(character.Name(), "boss", true) &&
         VadovCharacterDataProvider::LoadStatsAsset(character.Id());
}

void DebugAttributesViewModel::FillItems() {
  const auto characters = The<CharacterFacade>();
  const auto texts = The<LocalizationService>();
  std::vector<std::shared_ptr<DebugAttributesItemData>> items;
  std::shared_ptr<CharacterDataInfo> reference;  // gives the sliders their highest values
  for (const auto& item : The<GameItemFacade>()->GetGameItemsByType<GICharacter>()) {
    if (item->Name().empty() || !(IncludeBossesAndBrokenStats.Value() || IsOrdinary(*item))) continue;
    const auto character = characters->GetCharacterByGameItemId(item->Id());
    if (!character) continue;
    if (!reference && !item->IsUncollectable() && item->Rarity() == ECharacterRarity::Common) reference = character;
    auto& data = *items.emplace_back(std::make_shared<DebugAttributesItemData>());
    data.Character = character;
    data.LocalizedName = texts->GetLocalize(item->LocalizableName());
    data.SetSelected(character->Unlocked());
  }
  Items = items;
  if (!reference) return;
  _levelSlider->SetMax(float(The<InventoryFacade>()->PlayerExperience.MaxLevel));
  const auto& qualities = reference->UpgradeRecipes.Quality;
  if (!qualities.empty()) _qualitySlider->SetMax(float(qualities.back()->TargetQuality()));
  _evoSlider->SetMax(float(reference->MaxEvolution()));
}

void DebugAttributesViewModel::SetNameFilter(const std::string& text) {
  _currentNameFilter = Battle::TrimBlanks(text);
  Filter();
}

void DebugAttributesViewModel::SetRegionOption(const Engine::Any& sortingOption) {
  const int32_t* index = sortingOption.As<int32_t>();
  if (!index || *index < 0 || size_t(*index) >= _regionIds.size()) return;
  _currentRegionFilterId = _regionIds[size_t(*index)];
  Filter();
}
Engine::Any DebugAttributesViewModel::GetRegionOption() {
  const auto found = std::ranges::find(_regionIds, _currentRegionFilterId);
  return found == _regionIds.end() ? 0 : int32_t(found - _regionIds.begin());
}

void DebugAttributesViewModel::OnToggleBossesAndBrokenCharacters() {
  IncludeBossesAndBrokenStats = !IncludeBossesAndBrokenStats.Value();
  FillItems();
  Filter();
}

void DebugAttributesViewModel::Filter() {
  for (const auto& item : Items.Value()) {
    const CharacterDataInfo& character = *item->Character;
    const bool isNamed = StringUtils::Contains(character.GameItem->Name(), _currentNameFilter) ||
                         StringUtils::Contains(item->LocalizedName, _currentNameFilter, true);
    const bool isInRegion = _currentRegionFilterId.empty() ||
                            (character.RegionData && character.RegionData->Id() == _currentRegionFilterId);
    item->SetEnabled(isNamed && isInRegion);
  }
}

// ---- The selected characters

void DebugAttributesViewModel::SelectCollection() {
  for (const auto& item : Items.Value()) {
    if (item->Character->Unlocked()) item->SetSelected(true);
  }
}
void DebugAttributesViewModel::Select(bool isSelected) {
  for (const auto& item : Items.Value()) item->SetSelected(isSelected);
}

// ---- Their new values

void DebugAttributesViewModel::UpdateValues() {
  for (const auto& [slider, text] : {std::pair(_levelSlider, _levelText), std::pair(_qualitySlider, _qualityText),
                                     std::pair(_evoSlider, _evoText), std::pair(_promotionSlider, _promotionText)}) {
    if (slider && text) text->Text = std::to_string(int32_t(slider->Value()));
  }
}

void DebugAttributesViewModel::ExecuteUpgradeRequest() {
  CanInteract = false;
  std::vector<std::string> ids;
  std::set<std::string> missing;  // collected now, because the request unlocks the selected ones
  for (const auto& item : Items.Value()) {
    if (item->Selected()) ids.push_back(item->Character->GameItemId());
    if (!item->Character->Unlocked()) missing.insert(item->Character->GameItemId());
  }
  The<DebugGenericFacade>()->RequestBatchCharacterUpgrade(
      ids, int32_t(_levelSlider->Value()), int32_t(_qualitySlider->Value()), int32_t(_evoSlider->Value()),
      int32_t(_promotionSlider->Value()),
      Engine::Bind(this, [this, missing](const auto& items) { HandleUpgraded(items, missing); }));
}

void DebugAttributesViewModel::HandleUpgraded(const std::vector<std::shared_ptr<PlayerItem>>& items,
                                              const std::set<std::string>& missing) {
  CanInteract = true;
  for (const auto& upgraded : items) {
    if (!missing.contains(upgraded->ItemId)) continue;
    NewCharacterUnlockedMessage message;
    message.NewItem = upgraded;
    Morvent::MessageRouter::RaiseMessage(message);
  }
}

}  // namespace Quib
