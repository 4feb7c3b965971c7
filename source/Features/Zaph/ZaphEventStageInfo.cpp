#include "source/Features/Zaph/ZaphEventStageInfo.h"

#include "framework/UI/UIManager.h"
#include "protocol/zaph_alliance_stages.h"
#include "source/Battle/BattleUtils.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/BattleModes/ScoringRulesThriftParser.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphStageInfoPopupContext.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Client::TEAssetType;

// ---- Reading the server's records

static std::string PathOf(const std::string& assetId) {
  return assetId.empty() ? "" : The<AssetFacade>()->GetAssetEnginePath(assetId);
}

static std::shared_ptr<RiggedCharacterAttributeData> MakeDefender(std::shared_ptr<GICharacter> character,
                                                                  const Client::TRiggedStageDefender& record) {
  using enum Client::TERiggedAtribute;
  const auto shown = [&](Client::TERiggedAtribute attribute) {
    const auto found = record.DisplayAttributes.find(attribute);
    return found == record.DisplayAttributes.end() ? -1 : int32_t(found->second);
  };
  RiggedCharacterAttributeData::Overrides overrides{shown(LEVEL), shown(QUALITY), shown(EVOLUTION), shown(POWER)};
  overrides.Attributes = std::make_shared<CharacterAttributeData>(shown(ATTACK), shown(DEFENSE), shown(HEALTH),
                                                                  shown(SPEED), -1, overrides.Evolution);
  auto defender = std::make_shared<RiggedCharacterAttributeData>(
      std::move(character), record.IsBoss, record.Priority,
      CharacterProgress{record.Level, record.Quality, record.Evolution, record.Promotion}, record.Behavior, overrides);
  defender->ApplyAllBoosts(Battle::BattleUtils::ParseBoostDictionary(record.BoostMap), {});
  return defender;
}

static ZaphEventStageInfo::Strengths MakeDefenders(const std::vector<Client::TRiggedStageDefender>& records) {
  const auto catalogue = The<GameItemFacade>();
  ZaphEventStageInfo::Strengths defenders;
  for (const Client::TRiggedStageDefender& record : records) {
    auto character = catalogue->GetGameItemById<GICharacter>(record.CharacterId);
    if (character) defenders.push_back(MakeDefender(std::move(character), record));
  }
  return defenders;
}

static ZaphStageInfoModule MakeModule(const Client::TZaphStageInfo& record,
                                      const ZaphEventStageInfo::Strengths& defenders) {
  ZaphStageInfoModule module;
  const auto describe = [&](const auto& part) {
    module.Description = part.StageInfoDescription;
    module.Priority = part.Priority;
  };
  if (record.SkillInfo.IsSet()) {
    describe(*record.SkillInfo);
    module.Type = ZaphStageInfoModuleType::Skill;
    module.SkillId = record.SkillInfo->SkillReference;
  } else if (record.CharacterInfo.IsSet()) {
    describe(*record.CharacterInfo);
    module.Title = record.CharacterInfo->CharacterName;
    const auto found = std::ranges::find_if(
        defenders, [&](const auto& defender) { return defender->GameItem->Id() == record.CharacterInfo->CharacterId; });
    if (found != defenders.end()) module.Character = *found;
  }
  return module;
}

static std::vector<ZaphStageInfoModule> MakeModules(const std::vector<Client::TZaphStageInfo>& records,
                                                    const ZaphEventStageInfo::Strengths& defenders) {
  std::vector<ZaphStageInfoModule> modules;
  for (const Client::TZaphStageInfo& record : records) modules.push_back(MakeModule(record, defenders));
  std::ranges::stable_sort(modules, {}, &ZaphStageInfoModule::Priority);
  return modules;
}

static std::vector<std::string> FindInjectableSkills(const std::vector<Client::TZaphStageInfo>& records) {
  std::vector<std::string> skills;
  for (const Client::TZaphStageInfo& record : records) {
    if (record.SkillInfo.IsSet()) skills.push_back(record.SkillInfo->SkillReference);
  }
  return skills;
}

ZaphEventStageInfo::ZaphEventStageInfo(ZaphEventInfo& event, const Client::TZaphAllianceStageConfig& config,
                                       std::shared_ptr<ZaphEventStageInfo> previousStage,
                                       const Client::TZaphAllianceStageStatus& status)
    : StageId(config.Id),
      Title(TextIn(config.LocalizationKeyMap, "TITLE")),
      Subtitle(TextIn(config.LocalizationKeyMap, "ZAPH_STAGE_SUBTITLE")),
      Difficulty(TextIn(config.LocalizationKeyMap, "ZAPH_STAGE_DIFFICULTY")),
      RecommendedCharacterDescription(TextIn(config.LocalizationKeyMap, "ZAPH_RECOMMENDED_CHARACTER_DESCRIPTION")),
      RelatedEvent(&event),
      PreviousStage(std::move(previousStage)),
      GameEnergyCost(config.GameEnergyCost),
      TotalPowerOverride(config.PowerOverride),
      IsInsaneDifficulty(config.IsInsaneDifficulty),
      BannerAssetPath(PathOf(TextIn(config.AssetMap, TEAssetType::BOSS_DETAILS_IMAGE))),
      TotemImagePath(PathOf(TextIn(config.AssetMap, TEAssetType::BATTLE_TOTEM_IMAGE))),
      FirstTimeReward(config.FirstTimeReward),
      SubsequentReward(config.SubsequentReward),
      Limits(config.MaxLevel, config.MaxQuality, config.MaxEvolution, config.MaxPromotion,
             {config.MaxBoostsMap.begin(), config.MaxBoostsMap.end()}),
      Restrictions(config.CharacterRestrictionConfig.IsSet()
                       ? std::make_shared<StageRestrictions>(*config.CharacterRestrictionConfig)
                       : nullptr),
      ScoringRules(ScoringRulesThriftParser::Parse(config.ScoringRules)),
      RiggedStageDefenderList(MakeDefenders(config.RiggedStageDefenderList)),
      InfoModules(MakeModules(config.InfoEntries, RiggedStageDefenderList)),
      _regionId(config.Region),
      _bossHpColors(config.BossHpColors),
      _injectableSkills(FindInjectableSkills(config.InfoEntries)),
      _injectedSkills(config.InjectedSkills),
      _isBeaten(status.IsBeaten),
      _highestScore(status.HighestScore) {}

// ---- The player's progress

bool ZaphEventStageInfo::IsJustUnlocked() const {
  return IsUnlocked() && !_isBeaten && std::exchange(RelatedEvent->ShowStageRecentlyUnlocked, false);
}

std::string ZaphEventStageInfo::GetStageUnlockString() const {
  return Localized("zaphrnd_stage_unlock", Localized(PreviousStage ? PreviousStage->Difficulty : ""));
}

void ZaphEventStageInfo::SetStageBeaten() {
  if (std::exchange(_isBeaten, true)) return;
  RelatedEvent->ShowStageRecentlyUnlocked = true;
  if (!PreviousStage) RelatedEvent->AchievementsRecentlyUnlocked = true;
}
void ZaphEventStageInfo::SetHighestScore(int64_t score) { _highestScore = std::max(_highestScore, score); }

int32_t ZaphEventStageInfo::GetTotalPower() const {
  if (TotalPowerOverride > 0) return TotalPowerOverride;
  int32_t power = 0;
  for (const auto& defender : RiggedStageDefenderList) power += defender->Power();
  return power;
}

// ---- Data for the battle

std::string ZaphEventStageInfo::GetBossId() const {
  const auto boss =
      std::ranges::find_if(RiggedStageDefenderList, [](const auto& defender) { return defender->IsBoss; });
  return boss == RiggedStageDefenderList.end() ? "" : (*boss)->GameItem->Id();
}

std::shared_ptr<GICharacterAttributeData> ZaphEventStageInfo::GetShownStrength(const std::string& characterId) const {
  const auto own = std::ranges::find_if(RiggedStageDefenderList,
                                        [&](const auto& defender) { return defender->GameItem->Id() == characterId; });
  return own == RiggedStageDefenderList.end() ? nullptr : (*own)->GetVisualStatsOverride();
}

std::shared_ptr<TotemInfo> ZaphEventStageInfo::GetTotem() const { return RelatedEvent->Totem; }
std::string ZaphEventStageInfo::GetEndMatchUIState() const { return ZaphStates::END_MATCH_ZAPH; }

void ZaphEventStageInfo::HandleStageTotemClicked() {
  Morvent::UIManager::Instance().ChangeState(
      ZaphStates::ZAPH_EVENT_BATTLE_INFO_POPUP,
      ZaphStageInfoPopupContext{shared_from_this(), EZaphStageInfoPopupTab::Details, true});
}

}  // namespace Quib
