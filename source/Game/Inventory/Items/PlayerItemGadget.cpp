#include "source/Game/Inventory/Items/PlayerItemGadget.h"

#include "engine/render/Texture.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/player_gadgets.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"

namespace Quib {

using Battle::CustomFloat;
using Battle::EStatBoostType;

static CustomFloat Share(int32_t tenThousandths) { return CustomFloat(tenThousandths, -4); }

PlayerItemGadget::PlayerItemGadget(const Client::TPlayerGadget& record, std::string gadgetDropId)
    : PlayerItemOf(record.PlayerGadgetId, std::move(gadgetDropId), EPlayerItemType::Gadget, 1),
      GadgetRarityId(record.GadgetRarityId),
      GadgetSetId(record.GadgetSetId),
      PrimaryStat(EStatBoostType(int32_t(record.PrimaryStat->Stat)), Share(record.PrimaryStat->Value)),
      Level(record.Level),
      EquippedByCharacter(record.EquippedByCharacter),
      EquippedSlot(record.EquippedSlot),
      IsNew(record.NewFlag),
      IsFavorite(record.Favorite) {
  for (const auto& gained : record.SubStats) {
    for (const auto& [stat, value] : gained) {
      CustomFloat& sum = SubStats[EStatBoostType(stat)];
      sum = sum + Share(value);
    }
  }
}

std::string PlayerItemGadget::DropKey() const { return GIGadgetDrop::GetKey(GadgetRarityId, GadgetSetId); }

template <class T>
static std::shared_ptr<T> Find(const std::string& id) {
  return Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetGameItemById<T>(id);
}
std::shared_ptr<GIGadgetRarity> PlayerItemGadget::Rarity() const { return Find<GIGadgetRarity>(GadgetRarityId); }
std::shared_ptr<GIGadgetSet> PlayerItemGadget::Set() const { return Find<GIGadgetSet>(GadgetSetId); }

bool PlayerItemGadget::HasBaseSet() const {
  auto set = Set();
  return set && set->HasBaseSet();
}

bool PlayerItemGadget::IsAtMaxLevel() const {
  auto rarity = Rarity();
  return rarity && Level == rarity->MaxLevel();
}

CustomFloat PlayerItemGadget::GetGadgetTotalStatAmount(EStatBoostType type) const {
  if (type == PrimaryStat.first) return PrimaryStat.second;
  auto subStat = SubStats.find(type);
  return subStat == SubStats.end() ? CustomFloat::Zero : subStat->second;
}

Engine::Ref<Engine::Sprite> PlayerItemGadget::GetPrimaryStatIconSprite(const Engine::Atlas& atlas) const {
  return atlas.Find(Engine::EnumName(PrimaryStat.first));
}

std::string PlayerItemGadget::GetGadgetTitle() const {
  if (auto drop = GetGameItem<GIGadgetDrop>()) return drop->GetGadgetName();
  auto rarity = Rarity();
  auto set = Set();
  return Localized(rarity && set ? "drop_" + rarity->Name() + "_" + set->Name() + "_name" : "gadgets_title");
}

std::string PlayerItemGadget::ToString() const {
  const auto text = [](const auto& stat) { return StringUtils::TryFormat("{{{0}: {1}}}", stat.first, stat.second); };
  std::string subStats;
  for (const auto& stat : SubStats) subStats += text(stat) + ",";
  const std::pair<std::string_view, std::string> lines[] = {
      {"GadgetRarityId", GadgetRarityId},
      {"GadgetSetId", GadgetSetId},
      {"EquippedByCharacter", EquippedByCharacter},
      {"IsNew", StringUtils::TryFormat("{0}", IsNew)},
      {"IsFavorite", StringUtils::TryFormat("{0}", IsFavorite)},
      {"EquippedSlot", std::to_string(EquippedSlot)},
      {"PrimaryStat", text(PrimaryStat)},
      {"SubStats", "[" + subStats + "]"},
  };
  std::string all;
  for (const auto& [name, value] : lines) all += "\n            " + std::string(name) + " = " + value;
  return all;
}

}  // namespace Quib
