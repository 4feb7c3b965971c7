#include "source/Features/Gadgets/GadgetService.h"

#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/ReadInteger.h"

namespace Quib {

const GadgetService::Gadgets& GadgetService::GetGadgetsEquippedByCharacter(const std::string&) const {
  Engine::NotBuilt("GadgetService::GetGadgetsEquippedByCharacter");
}
Battle::StatBoosts GadgetService::GetTotalGadgetBoostsByCharacter(const std::string&) const {
  Engine::NotBuilt("GadgetService::GetTotalGadgetBoostsByCharacter");
}
std::vector<GadgetService::GadgetSetEquippedData> GadgetService::GetGadgetSetData(const std::string&) const {
  Engine::NotBuilt("GadgetService::GetGadgetSetData");
}
std::vector<GadgetService::GadgetSetEquippedData> GadgetService::GetGadgetSetDataFromBattleGadgets(
    const std::vector<Client::TBattleGadget>&) const {
  Engine::NotBuilt("GadgetService::GetGadgetSetDataFromBattleGadgets");
}
bool GadgetService::CanCharacterUseGadgetSetEffect(const Client::TGadgetSetEffect&, const std::string&) const {
  Engine::NotBuilt("GadgetService::CanCharacterUseGadgetSetEffect");
}
std::pair<std::shared_ptr<GIGadgetSet>, int32_t> GadgetService::GetGadgetSetBySkill(const std::string&) const {
  Engine::NotBuilt("GadgetService::GetGadgetSetBySkill");
}
void GadgetService::CacheCurrentBattleCharactersGadgets(BattleGadgets, BattleGadgets) {
  Engine::NotBuilt("GadgetService::CacheCurrentBattleCharactersGadgets");
}

Battle::StatBoosts GadgetService::ParseGadgetsTotalBoostsFrom(const Engine::Any& characterJson) {
  Battle::StatBoosts total;
  for (auto [worn, stats] : {std::pair("gadgetSets", "activatedStats"), {"gadgets", "stats"}}) {
    const Engine::Any gadgets = characterJson[worn];
    const auto* list = gadgets.As<Engine::ValueList>();
    if (!list) continue;
    for (const Engine::Any& gadget : *list) {
      const Engine::Any amounts = gadget.Is<Engine::ValueMap>() ? gadget[stats] : Engine::Any();
      const auto* map = amounts.As<Engine::ValueMap>();
      if (!map) continue;
      for (const auto& [name, value] : *map) {
        int32_t stat = 0;
        if (!Battle::ReadInteger(name, stat) || !(value.Is<int64_t>() || value.Is<double>())) continue;
        total[Battle::EStatBoostType(stat)] +=
            Battle::CustomFloat(int32_t(value.ToInt()), Battle::BattleUtils::BoostExpParser);
      }
    }
  }
  return total;
}

}  // namespace Quib
