#include "source/Features/Characters/Stage/CharacterStatsAttributesViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::ESkillType;
using Morvent::MessageRouter;
using Morvent::UIManager;

DESCRIBE(CharacterStatsAttributesViewModel, ViewModel, CharacterName, CharacterDescription, CharacterRarityName,
         TotalPowerTitle, Tags, Region, ArchetypeTag, GameCharacter, Archetype, PersonalitySkills, CharacterUnlocked,
         EvolutionLevel, TazoIndex, Power, PowerStats, Attack, Defense, Health, Speed, NextPower, NextAttack,
         NextDefense, NextHealth, NextSpeed, PowerUp, AttackUp, DefenseUp, HealthUp, SpeedUp, HighlightNextValues,
         LevelUpTrigger, PromotionTextUp, PromotionPower, TeamTabsAvailable, ShowFeaturedCategories, TeamInfo, Icons,
         InfoClick, ShowFeaturedToonPopup, OnPromotionPowerChangeAnimation, OnPromotionStatsChangeAnimation,
         OnExitPromotionAnimationState);

void CharacterStatsAttributesViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  _stage->OnChanged.Add(Engine::Bind<&CharacterStatsAttributesViewModel::Draw>(this));
  using Self = CharacterStatsAttributesViewModel;
  ListenWhileShown<&Self::HandleLevelUp, &Self::HandleLevelUpEnded, &Self::HandleRankUp, &Self::HandleRankUpEnded,
                   &Self::HandlePromotion, &Self::HandlePromotionEnded>(this);
  // This message is sent while this object is hidden.
  MessageRouter::AddListener<SkillUpdateMessage>(Engine::Bind<&Self::HandleEvolution>(this));
}

void CharacterStatsAttributesViewModel::OnShow() {
  ViewModel::OnShow();
  if (_stage->Character()) TrackScreen();
}
void CharacterStatsAttributesViewModel::OnHide() {
  ViewModel::OnHide();
  _gain.reset();
  _levelUps.reset();
  LevelUpTrigger = PromotionTextUp = ShowFeaturedCategories = false;
  GameCharacter = nullptr;
}

void CharacterStatsAttributesViewModel::TrackScreen() const {
  const auto item = &AnalyticsManager::GetScreenContentItem;
  const GICharacter& character = *_stage->Character()->GameItem;
  const std::string power = std::to_string(StrengthAt(_stage->Shown())->Power());
  AnalyticsManager::TrackUI({.ScreenId = CharactersStates::COLLECTION_STATS,
                             .ScreenName = "Character Overview",
                             .ScreenType = Kestrix::Analytics::Vocabulary::UIScreenType::Screen(),
                             .ScreenCategory = "Roster",
                             .ScreenSubcategory = "Character",
                             .InteractionType = Kestrix::Analytics::Vocabulary::UIInteractionType::Load(),
                             .ScreenContent = "[" + item("character_id", character.Id()) + "," +
                                              item("character_name", character.Name()) + "," + item("power", power) +
                                              "]"});
}

void CharacterStatsAttributesViewModel::Draw() {
  const auto& character = _stage->Character();
  if (!character) return;
  if (std::exchange(_described, character->GameItem) != character->GameItem) {
    _gain.reset();
    _levelUps.reset();
  }
  if (GameCharacter.Value() != _described) DescribeCharacter();
  CharacterUnlocked = character->Unlocked();
  EvolutionLevel = _stage->Shown().Evolution;
  TazoIndex = The<CharacterFacade>()->GetTazoIndex(*character, 0);
  DescribeSkills();
  DescribeEvents();
  // The server may have refused the upgrade.
  if (_gain) ShowGain({_gain->From, _stage->Shown(), _gain->IsHighlighted});
  DrawStrength();
}

// ---- The description

void CharacterStatsAttributesViewModel::DescribeCharacter() {
  const GICharacter& character = *_described;
  const std::string rarity = Engine::ToLower(Engine::EnumName(character.Rarity()));
  GameCharacter = _described;
  CharacterName = GetLocalizedCharacterName(character.Name());
  CharacterDescription = Localized(character.Name() + "_short_description");
  CharacterRarityName = Localized("character_screen_side_menu_rarity_" + rarity);
  TotalPowerTitle = Localized("character_screen_side_menu_power_stats");

  const auto data =
      VadovDataProviderFactory::GetFactory()->GetCharacterDataProvider()->GetCharacterData(character.Id());
  Region = CharacterUtils::GetCharacterRegionTag(data->CombatTags);
  ArchetypeTag = CharacterUtils::GetCharacterArchetypeTag(data->CombatTags);
  std::string tags;
  for (const std::string& tag : data->StatsScreenTags) {
    tags += (tags.empty() ? "" : ", ") + Localized(tag.starts_with("tag_archetype") ? rarity + "_" + tag : tag);
  }
  Tags = tags;
}

void CharacterStatsAttributesViewModel::DescribeSkills() {
  const auto battleData = VadovDataProviderFactory::GetFactory();
  const auto data = battleData->GetCharacterDataProvider()->GetCharacterData(_described->Id());
  Battle::IVadovSkillDataProvider& skills = *battleData->GetSkillDataProvider();
  std::vector<std::string> all;
  std::vector<std::string_view> unlocked;
  data->GetAllUnlockableSkills(all);
  data->GetSkillsAtEvolution(_stage->Shown().Evolution, skills, unlocked);
  const auto strength = _stage->Character()->GetAttributes();
  std::vector<std::shared_ptr<CharacterSkillModel>> personal;
  for (const std::string& id : all) {
    const auto& skill = skills.GetSkill(id);
    if (!skill || (skill->SkillType != ESkillType::Friendship && skill->SkillType != ESkillType::Rivalry &&
                   skill->SkillType != ESkillType::Nemesis)) {
      continue;
    }
    auto shown = std::make_shared<CharacterSkillModel>(skill, *strength, false);
    shown->IsUnlocked = std::ranges::find(unlocked, skill->Id) != unlocked.end();
    personal.push_back(std::move(shown));
  }
  PersonalitySkills = std::move(personal);
  Archetype = CharacterUtils::FindArchetypeSkill(*data, skills);
}

void CharacterStatsAttributesViewModel::DescribeEvents() {
  const auto liveOps = The<LiveOpsEventFacade>();
  std::vector<FeaturedEventElementContext> featured;
  if (liveOps->ShowFeaturedCategories()) {
    std::vector<ToonTagsEventInfo> events;
    liveOps->GetEventInfosByCharacterHashIdNonAlloc(_described->Id(), events);
    for (const ToonTagsEventInfo& event : events) featured.push_back({event.AssetPath, event.Description});
  }
  ShowFeaturedCategories = !featured.empty();
  Icons = std::move(featured);

  const auto teams = The<TeamTabsFacade>();
  TeamTabsAvailable = teams->IsTeamTabsAvailable();
  if (!TeamTabsAvailable) return;
  const auto [team, isInFinalTeam] = teams->GetLiveOpsTeamNameByCharacterId(_described->Id());
  TeamInfo = Localized(team) + (isInFinalTeam ? " " + Localized("teams_tab_final_team_flag") : "");
}

void CharacterStatsAttributesViewModel::ShowFeaturedToonPopup() {
  UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS_FEATURED_TOON_POPUP, Icons.Value());
}

// ---- The strength

std::shared_ptr<GICharacterAttributeData> CharacterStatsAttributesViewModel::StrengthAt(
    const CharacterProgress& progress) const {
  return _stage->Character()->CreateCharacterAttributeData(progress.Level, progress.Quality, progress.Evolution,
                                                           progress.ActivePromotion, progress.PromotionOwned);
}

void CharacterStatsAttributesViewModel::DrawStrength() {
  CharacterStatValuesModel now, next;
  const auto strength = StrengthAt(_gain ? _gain->From : _stage->Shown());
  now.UpdateValues(*strength, false);
  Power = PowerStats = now.Power;
  if (_gain) {
    next.UpdateValues(*StrengthAt(_gain->To), false);
  } else {
    next = now;
  }
  HighlightNextValues = _gain && _gain->IsHighlighted;
  NextPower = next.Power;
  PowerUp = _gain.has_value();
  ShowStatGain(*this, now, next);
}

static auto Tie(const CharacterProgress& progress) {
  return std::tie(progress.Level, progress.Quality, progress.Evolution, progress.ActivePromotion);
}
void CharacterStatsAttributesViewModel::ShowGain(const Gain& gain) {
  _gain.reset();
  if (Tie(gain.From) != Tie(gain.To)) _gain = gain;
}

void CharacterStatsAttributesViewModel::InfoClick() {
  if (_stage->IsPlaying || !_stage->Character()) return;
  LevelUpTrigger = false;
  if (!_gain) {
    return UIManager::Instance().ChangeState(UIStateConstants::POPUP_ADVANCED_CHARACTER_INFO, _stage->Character());
  }
  _gain.reset();
  DrawStrength();
}

// ---- Upgrades

void CharacterStatsAttributesViewModel::Trigger() {
  if (LevelUpTrigger) LevelUpTrigger = false;
  LevelUpTrigger = true;
}

void CharacterStatsAttributesViewModel::HandleLevelUp(const CharacterLevelUpMessage& message) {
  CharacterProgress from = _stage->Shown(), to = from;
  from.Level = message.CurrentLevel;
  to.Level = message.NextLevel;
  _levelUps = Gain{from, to};
}
void CharacterStatsAttributesViewModel::HandleLevelUpEnded(const CharacterLevelUpAnimationEnded&) {
  if (!_levelUps) return Engine::Log::Error("Unexpected null CharacterLevelUpMessage");
  _gain = std::exchange(_levelUps, std::nullopt);
  DrawStrength();
  Trigger();
}

void CharacterStatsAttributesViewModel::HandleRankUp(const CharacterRankUpMessage& message) {
  CharacterProgress to = _stage->Shown();
  to.Quality = message.AnimationInfo->TargetQuality;
  ShowGain({_stage->Shown(), to, message.AnimationInfo->HasNewStar || message.AnimationInfo->TargetQualityIsMax});
  DrawStrength();
}
void CharacterStatsAttributesViewModel::HandleRankUpEnded(const CharacterRankUpAnimationEnded&) { Trigger(); }

void CharacterStatsAttributesViewModel::HandlePromotion(const CharacterPromotionActivationMessage&) {
  PromotionPower = Power.Value();
  PromotionTextUp = true;
}
void CharacterStatsAttributesViewModel::HandlePromotionEnded(const CharacterPromotionAnimationEndedMessage&) {
  PromotionTextUp = false;
}
void CharacterStatsAttributesViewModel::OnPromotionPowerChangeAnimation() {
  PromotionPower = StringUtils::ToUnitPresentationCommaOnly(_stage->Character()->GetAttributes()->Power());
}
void CharacterStatsAttributesViewModel::OnPromotionStatsChangeAnimation() {
  CharacterProgress to = _stage->Shown();
  to.ActivePromotion = _stage->Character()->ActivePromotionLevel();
  to.PromotionOwned = _stage->Character()->PromotionOwned();
  ShowGain({_stage->Shown(), to});
  DrawStrength();
}
void CharacterStatsAttributesViewModel::OnExitPromotionAnimationState() {
  MessageRouter::RaiseMessage(CharacterPromotionStatsUpEndedMessage{});
}

// Stores the progress before the evolutions, to show their gain when the player comes back.
void CharacterStatsAttributesViewModel::HandleEvolution(const SkillUpdateMessage&) {
  if (!_gain) _gain = Gain{_stage->Shown(), _stage->Shown()};
}

}  // namespace Quib
