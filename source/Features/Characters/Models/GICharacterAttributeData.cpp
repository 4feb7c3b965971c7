#include "source/Features/Characters/Models/GICharacterAttributeData.h"

#include "engine/core/Error.h"
#include "protocol/battle_parameters.h"
#include "protocol/matchmaking.h"
#include "protocol/player_profiles.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Characters/GadgetBoosts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

// ---- Making it from records

template <class Record>
static CharacterProgress ProgressOf(const Record& record) {
  return {.Level = record.Level,
          .Quality = record.Quality,
          .Evolution = record.Evolution,
          .ActivePromotion = record.Promotion};
}
static CharacterProgress ProgressOf(const GIPredefinedAttacker& attacker) {
  return {attacker.Level, attacker.Quality, attacker.Evolution, attacker.ActivePromotion};
}
static CharacterProgress ProgressOf(const GICampaignDefender& defender) {
  return {defender.Level, defender.Quality, defender.Evolution, defender.ActivePromotion};
}

GICharacterAttributeData::GICharacterAttributeData(Character gameItem, const CharacterProgress& progress,
                                                   std::string behavior)
    : GameItem(std::move(gameItem)), Behavior(std::move(behavior)), _progress(progress) {
  if (!GameItem) throw Engine::MissingArgumentError("A strength needs a character.", "gameItem");
  if (BattleData().CharacterId.empty()) {
    QuibDebug::LogError(DebugLogHelper::FormatWithCallerInfo(
        "[GICharacterAttributeData] Error trying to get the data from the character " + GameItem->Name() +
        " with the id: " + GameItem->Id() + "."));
  }
}

GICharacterAttributeData::GICharacterAttributeData(Character gameItem, const Client::TBattleCharacter& record)
    : GICharacterAttributeData(std::move(gameItem), ProgressOf(record), record.Behavior) {
  ReadGadgets(record, Battle::BattleUtils::ParseBoostDictionary(record.BoostMap));
  LostHp = record.LostHp;
  IsAlive = record.IsAlive;
}
GICharacterAttributeData::GICharacterAttributeData(Character gameItem, const Client::TPlayerProfileCharacter& record)
    : GICharacterAttributeData(std::move(gameItem), ProgressOf(record)) {
  ReadGadgets(record, Battle::BattleUtils::ParseBoostDictionary(record.BoostMap));
}
GICharacterAttributeData::GICharacterAttributeData(Character gameItem, const Client::TMatchmakingDefender& record)
    : GICharacterAttributeData(std::move(gameItem), ProgressOf(record)) {
  ReadGadgets(record, {});
}
GICharacterAttributeData::GICharacterAttributeData(Character gameItem, const GICampaignDefender& defender)
    : GICharacterAttributeData(std::move(gameItem), ProgressOf(defender), defender.Behavior) {
  ApplyStatBoosts(defender.StatBoosts);
}

template <class Record>
void GICharacterAttributeData::ReadGadgets(const Record& record, const Battle::StatBoosts& statBoosts) {
  GadgetBoosts gadgets(record.Gadgets, record.GadgetSets);
  ApplyAllBoosts(statBoosts, gadgets.Total);
  GadgetsBoosts = std::move(gadgets.Gadgets);
  GadgetSetBonusesBoosts = std::move(gadgets.Sets);
  BattleGadgets = record.Gadgets;
}

PredefinedAttackerCharacterAttributeData::PredefinedAttackerCharacterAttributeData(Character gameItem,
                                                                                   const GIPredefinedAttacker& attacker)
    : GICharacterAttributeData(std::move(gameItem), ProgressOf(attacker)) {
  ApplyAllBoosts(attacker.StatBoosts, GadgetBoosts(attacker.BattleGadgets, {attacker.GadgetSet}).Total);
  BattleGadgets = attacker.BattleGadgets;
}

std::shared_ptr<PredefinedAttackerCharacterAttributeData> PredefinedAttackerCharacterAttributeData::Of(
    const GIPredefinedAttacker& attacker, const GameItemFacade& catalogue) {
  auto character = catalogue.GetGameItemById<GICharacter>(attacker.CharacterId);
  if (!character) return nullptr;
  return std::make_shared<PredefinedAttackerCharacterAttributeData>(std::move(character), attacker);
}

// ---- The battle's data

const Battle::CharacterData& GICharacterAttributeData::BattleData() const {
  if (VadovDataProviderFactory::IsCurrent(_provider)) return *_battleData;
  static const auto noCharacter = std::make_shared<const Battle::CharacterData>(Battle::CharacterData::EmptyData());
  _provider = VadovDataProviderFactory::GetFactory();
  _battleData = _provider ? _provider->GetCharacterDataProvider()->GetCharacterData(GameItem->Id()) : noCharacter;
  return *_battleData;
}

// The data's values start with the first level, rank and evolution, so missing progress counts as the first.
int32_t GICharacterAttributeData::CoreStat(Stat stat, CustomFloat boost, CustomFloat gadgetBoost) const {
  static constexpr Battle::AttributeData Battle::CharacterData::* attributes[] = {
      &Battle::CharacterData::Attack, &Battle::CharacterData::Defense, &Battle::CharacterData::Health,
      &Battle::CharacterData::Speed};
  return (BattleData().*attributes[size_t(stat)])
      .GetIntegerValue(std::max(1, Quality()), std::max(1, Level()), std::max(1, Evolution()), PromotionBuffing(),
                       boost, gadgetBoost);
}
// Evolution 0 has a value of its own here, which the battle uses, too.
int32_t GICharacterAttributeData::CriticalChance() const {
  return BattleData().CriticalChance.GetIntegerValue(std::max(1, Quality()), std::max(1, Level()),
                                                     std::max(0, Evolution()), PromotionBuffing(), {}, {});
}
int32_t GICharacterAttributeData::MaxPower() const { return BattleData().MaxPower; }

// ---- Promotions and other values

int32_t GICharacterAttributeData::PromotionOwned() const {
  return std::max(_progress.PromotionOwned, ActivePromotionLevel());
}
int32_t GICharacterAttributeData::PromotionBuffing() const {
  return Battle::RankStarFragmentsConfig::GetStarsByRank(Quality(), ActivePromotionLevel()).BuffingStars;
}
int32_t GICharacterAttributeData::Rarity() const { return int32_t(GameItem->Rarity()); }
int32_t GICharacterAttributeData::Skin() const { return GameItem->RetrieveSkinIndex(Evolution()); }

bool GICharacterAttributeData::operator==(const GICharacterAttributeData& other) const {
  auto key = [](const GICharacterAttributeData& data) {
    return std::tuple(data.GameItem->Id(), data.Level(), data.Quality(), data.Evolution(), data.PromotionOwned(),
                      data.ActivePromotionLevel());
  };
  return key(*this) == key(other);
}

std::string GICharacterAttributeData::ToString() const {
  std::string text = GameItem->Name() + " - " + GameItem->Id() + "\n";
  auto add = [&](std::string_view name, const std::string& value) { text.append(name) += ": " + value + " \n"; };
  auto addNumber = [&](std::string_view name, int32_t value) { add(name, std::to_string(value)); };
  addNumber("Power", Power());
  addNumber("Base Power", BasePower());
  addNumber("Max Power", MaxPower());
  addNumber("Rarity", Rarity());
  addNumber("Level", Level());
  addNumber("Quality", Quality());
  addNumber("Evolution", Evolution());
  addNumber("Owned Promotion Level", PromotionOwned());
  addNumber("Active Promotion Level", ActivePromotionLevel());
  addNumber("Buffing Promotion Level", PromotionBuffing());
  addNumber("Skin", Skin());
  for (Stat stat : Battle::BattleUtils::AllStatBoostTypes) {
    const std::string name = Engine::EnumName(stat);
    const CustomFloat boost = StatBoost(stat), gadgetBoost = GadgetTotalBoost(stat);
    add(name,
        stat <= Stat::Speed ? std::to_string(CoreStat(stat, boost, gadgetBoost)) : (boost + gadgetBoost).ToString());
    add(name + " Boost", boost.ToString());
    add(name + " Gadget Total Boost", gadgetBoost.ToString());
  }
  addNumber("CriticalChance", CriticalChance());
  add("Behavior", Behavior);
  return text;
}

}  // namespace Quib
