#include "source/Features/Gadgets/LevelUp/GadgetLevelUpViewModel.h"

#include <cmath>

#include "engine/render/Texture.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/RecipeChecker.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetLevelUpViewModel, ViewModel, GadgetName, SetIconPath, RarityFrame, PrimaryStatIcon, MaxLevelText,
         CurrentLevelText, CurrentPrimaryStatDescription, SubStats, IsMaxLevel, GadgetLevel, MinLevel, MaxLevel,
         LevelUpSlider, SliderValue, ShowSlider, ShowBalloonAnimation, ShowNextLevel, NextLevelText,
         NextPrimaryStatDescription, NextSubStats, ShowNextRandomUpgradeRibbon, RequiredMaterials, ShowLevelUpButton,
         FindButtonText, IsLevelingUp, TriggerLevelUp, ShowResult, ShowLevelUpRollBadge, LevelUpRollRate,
         ShowPreviousPrimaryStat, PreviousPrimaryStat, OnLevelupSliderChanged, OnSliderPointerDown, OnSliderPointerUp,
         OnLevelUpButtonClick, OnFindButtonClick, UpdateBindings, ClosePopup, _feedbackSeconds);
DESCRIBE(GadgetLevelUpSubStatViewModel, GadgetSubStatViewModel, WillUnlockOnLevelUp, ShowPreviousSubStat,
         PreviousSubStat);

static std::string Percent(const Battle::CustomFloat& share) {
  return StringUtils::TryFormat("{0:F1}%", share.ToFloat() * 100);
}
static std::string Green(const std::string& text) {
  return StringUtils::TryFormat(GadgetsConstants::GREEN_LABEL, text);
}
static std::string LevelText(int32_t level) { return Localized("gadget_level_preview", level); }

// ---- Lifecycle

void GadgetLevelUpViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&GadgetLevelUpViewModel::HandleItems>(this);
}

void GadgetLevelUpViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto gadget = data.TryShare<PlayerItemGadget>();
  _gadgetId = gadget ? gadget->PlayerItemId : "";
}

std::shared_ptr<PlayerItemGadget> GadgetLevelUpViewModel::Shown() const {
  return The<GadgetService>()->GetPlayerGadget(_gadgetId);
}

void GadgetLevelUpViewModel::OnShow() {
  ViewModel::OnShow();
  _topBar = GadgetsUIHelper::HoldTopBar();
  ShowGadget();
}
void GadgetLevelUpViewModel::ResetData(const Engine::Any& data) {  // called when the popup opens for another gadget
  SetData(data);
  ShowGadget();
}

void GadgetLevelUpViewModel::ShowGadget() {
  ClearBindings();
  const auto gadget = Shown();
  if (!gadget) return;
  const auto set = The<GadgetService>()->GetGadgetSetById(gadget->GadgetSetId);
  const auto rarity = The<GadgetService>()->GetGadgetRarityById(gadget->GadgetRarityId);
  GadgetName = set ? Localized(set->GetLocalizationKey("TITLE")) : "";
  MaxLevel = rarity ? rarity->MaxLevel() : gadget->Level;
  MaxLevelText = StringUtils::TryFormat("{0}: {1}", Localized("max_level"), MaxLevel.Value());
  _look.Load(gadget, Engine::Bind<&GadgetLevelUpViewModel::HandleLook>(this));
  UpdateBindings();
}

void GadgetLevelUpViewModel::OnHide() {
  _topBar = nullptr;
  _look.Clear();
  ViewModel::OnHide();
}
void GadgetLevelUpViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void GadgetLevelUpViewModel::HandleLook() {
  SetIconPath = _look.SetIconPath;
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
}

// The price may be affordable now, or no longer. Also shows the new level if the response to a level-up was lost.
void GadgetLevelUpViewModel::HandleItems(const InventoryItemsMessage&) {
  const auto gadget = Shown();
  if (!gadget || IsLevelingUp || ShowResult) return;
  if (gadget->Level != GadgetLevel) return UpdateBindings();
  ShowLevel(SliderValue);
}

// ---- Choosing the level

void GadgetLevelUpViewModel::UpdateBindings() {
  const auto gadget = Shown();
  if (!gadget) return;
  ShowResult = ShowLevelUpRollBadge = ShowPreviousPrimaryStat = TriggerLevelUp = false;
  GadgetLevel = gadget->Level;
  CurrentLevelText = LevelText(gadget->Level);
  CurrentPrimaryStatDescription = GetGadgetStatBoostDescription(gadget->PrimaryStat.first, gadget->PrimaryStat.second);
  SubStats = The<GadgetService>()->GetSubStatsContexts(*gadget);
  IsMaxLevel = gadget->Level >= MaxLevel;
  ShowNextLevel = !IsMaxLevel;
  MinLevel = gadget->Level + 1;
  ShowSlider = MinLevel < MaxLevel;
  const int32_t level = HighestAffordableLevel();
  if (ShowSlider) LevelUpSlider = SliderMinMaxValue{float(MinLevel), float(MaxLevel), float(level)};
  ShowLevel(level);
}

void GadgetLevelUpViewModel::OnLevelupSliderChanged(float value) { ShowLevel(int32_t(std::nearbyint(value))); }

// Empty: the gadget can't reach that level.
GadgetLevelUpViewModel::Price GadgetLevelUpViewModel::PriceOf(int32_t level) const {
  const auto gadget = Shown();
  const auto items = gadget ? The<GadgetService>()->CostToLevelUp(*gadget, level) : std::nullopt;
  Price price;
  if (items) {
    for (const auto& [itemId, amount] : *items) price.emplace_back(itemId, amount);
  }
  return price;
}

int32_t GadgetLevelUpViewModel::HighestAffordableLevel() const {
  int32_t level = MinLevel;
  while (level < MaxLevel) {
    const Price next = PriceOf(level + 1);
    if (next.empty() || !RecipeChecker::CanPurchase(next)) break;
    ++level;
  }
  return level;
}

void GadgetLevelUpViewModel::ShowLevel(int32_t level) {
  const auto gadget = Shown();
  const auto rarity = gadget ? The<GadgetService>()->GetGadgetRarityById(gadget->GadgetRarityId) : nullptr;
  if (!rarity || level <= gadget->Level || level > rarity->MaxLevel()) return;
  const Price price = PriceOf(level);
  SliderValue = level;
  NextLevelText = LevelText(level);
  RequiredMaterials = price;
  ShowLevelUpButton = !price.empty() && RecipeChecker::CanPurchase(price);
  const auto scrap = The<GadgetService>()->ScrapMaterialCached;
  const auto missing = RecipeChecker::GetInsufficientResources(price);
  const bool lacksOnlyScrap = scrap && !missing.empty() && std::ranges::all_of(missing, [&](const auto& item) {
                                return item.ItemId == scrap->ItemId;
                              });
  FindButtonText = lacksOnlyScrap ? "btn_recycle" : "ui_find_resources_find_btn";
  ShowGains(*gadget, *rarity, level);
}

void GadgetLevelUpViewModel::ShowGains(const PlayerItemGadget& gadget, const GIGadgetRarity& rarity, int32_t level) {
  const auto gadgets = The<GadgetService>();
  const int32_t levels = level - gadget.Level;
  const auto& [stat, amount] = gadget.PrimaryStat;
  const auto gain = rarity.AllowedPrimaryStat().find(int32_t(stat));
  if (gain != rarity.AllowedPrimaryStat().end()) {
    NextPrimaryStatDescription = Green(gadgets->GetGadgetNextStatDescription(
        stat, amount.Value, levels * gain->second.IncreaseMinValue, levels * gain->second.IncreaseMaxValue));
  }
  auto lines = gadgets->GetLevelUpSubStatsContexts(gadget, {});
  int32_t unlocked = 0, locked = 0;
  for (LevelUpSubStatContext& line : lines) {
    if (!line.IsLocked) continue;
    line.WillUnlockOnLevelUp = line.Level <= level;
    if (line.WillUnlockOnLevelUp) line.Description = Green(Localized("stat_locked"));
    ++(line.WillUnlockOnLevelUp ? unlocked : locked);
  }
  NextSubStats = lines;
  // Once all secondary stats are unlocked, one of them grows at each interval.
  const int32_t interval = std::max(rarity.SubStatUpgradeInterval(), 1);
  ShowNextRandomUpgradeRibbon = locked == 0 && level / interval - gadget.Level / interval > unlocked;
}

void GadgetLevelUpViewModel::OnFindButtonClick() { The<ResourceSearchFacade>()->FindResources(PriceOf(SliderValue)); }

// ---- The level-up

// If the service ignores the request, it drops the callbacks, and with them `waiting`: the screen is free at once.
void GadgetLevelUpViewModel::OnLevelUpButtonClick() {
  const auto gadget = Shown();
  if (!gadget || IsLevelingUp || ShowResult) return;
  _before = *gadget;
  const auto waiting =
      std::make_shared<std::pair<SharedGuard, SharedGuard>>(UIManagerUtils::Lock(), GuardFlag(IsLevelingUp));
  auto reveal = [this, waiting, id = _gadgetId] {  // meanwhile a link may have opened another screen
    if (IsShown() && _gadgetId == id) StartRoutine(Reveal(waiting));
  };
  The<GadgetService>()->LevelUp(_gadgetId, SliderValue, Engine::Bind(this, std::move(reveal)),
                                Engine::Bind(this, [this, waiting] { UpdateBindings(); }));
}

Engine::Routine GadgetLevelUpViewModel::Reveal(SharedGuard) {
  TriggerLevelUp = true;
  co_await Engine::Seconds(_feedbackSeconds);
  SetReceivedGadgetDetailsBindings();
}

void GadgetLevelUpViewModel::SetReceivedGadgetDetailsBindings() {
  const auto gadget = Shown();
  if (!gadget) return;
  const auto& [stat, amount] = gadget->PrimaryStat;
  const auto rarity = The<GadgetService>()->GetGadgetRarityById(gadget->GadgetRarityId);
  GadgetLevel = gadget->Level;
  IsMaxLevel = gadget->Level >= MaxLevel;
  NextLevelText = LevelText(gadget->Level);
  NextPrimaryStatDescription = GetGadgetStatBoostDescription(stat, amount);
  NextSubStats = The<GadgetService>()->GetLevelUpSubStatsContexts(
      *gadget, Battle::StatBoosts(_before->SubStats.begin(), _before->SubStats.end()));
  ShowNextRandomUpgradeRibbon = false;
  RequiredMaterials = Price();
  LevelUpRollRate = rarity ? EvaluateRollRate(*rarity, stat, gadget->Level - _before->Level,
                                              amount.Value - _before->PrimaryStat.second.Value)
                           : ELevelUpRollRate::NoLabel;
  ShowLevelUpRollBadge = LevelUpRollRate != ELevelUpRollRate::NoLabel;
  PreviousPrimaryStat = Percent(_before->PrimaryStat.second);
  ShowPreviousPrimaryStat = true;
  ShowResult = true;
}

ELevelUpRollRate GadgetLevelUpViewModel::EvaluateRollRate(const GIGadgetRarity& rarity, Battle::EStatBoostType stat,
                                                          int32_t levels, int64_t rise) {
  const auto gain = rarity.AllowedPrimaryStat().find(int32_t(stat));
  if (gain == rarity.AllowedPrimaryStat().end()) return ELevelUpRollRate::NoLabel;
  const int64_t minimum = gain->second.IncreaseMinValue, maximum = gain->second.IncreaseMaxValue;
  const int64_t luck = rise - levels * minimum;
  const int32_t intervals = rarity.GetNumberOfIntervals(stat, levels);
  const auto* rates = GadgetLevelUpRateTable::GetLevelUpRateTable(intervals);
  if (!rates || luck < 0 || luck > levels * (maximum - minimum)) return ELevelUpRollRate::NoLabel;
  const float score = float(luck) * 10 / float(intervals);
  const auto rate = std::ranges::find_if(*rates, [score](const Quib::LevelUpRate& entry) {
    return float(entry.MinThreshold) <= score && (entry.NoMaxValue || score < float(entry.MaxThreshold));
  });
  return rate == rates->end() ? ELevelUpRollRate::NoLabel : rate->Rate;
}

// ---- GadgetLevelUpSubStatViewModel

void GadgetLevelUpSubStatViewModel::SetData(const Engine::Any& data) {
  const auto* line = data.As<LevelUpSubStatContext>();
  if (!line) return;
  ShowLine(*line);
  WillUnlockOnLevelUp = line->WillUnlockOnLevelUp;
  ShowPreviousSubStat = line->PreviousSubStat != Battle::CustomFloat::Zero;
  PreviousSubStat = ShowPreviousSubStat ? Percent(line->PreviousSubStat) : "";
}

}  // namespace Quib
