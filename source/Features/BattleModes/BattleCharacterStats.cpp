#include "source/Features/BattleModes/BattleCharacterStats.h"

#include <fmt/format.h>

#include "source/Battle/BattleInstance.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleModes/BattleCharacterTexts.h"
#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/IVadovView.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Analytics/AnalyticsEvents.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Parameters = AnalyticsManager::Parameters;

static void AddTeam(Parameters& values, bool isAttacking, const EndedBattle::Strengths& team,
                    const std::vector<Battle::VadovCharacter*>& fighters,
                    const std::vector<Client::TBattleCharacter>& records) {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  const auto synergies = Glidan::ServiceFactory::Instance().Resolve<SynergyManager>(true);
  for (size_t i = 0; i < team.size(); ++i) {
    const GICharacterAttributeData& character = *team[i];
    const std::string& id = character.GameItem->Id();
    const auto fighter = std::ranges::find_if(fighters, [&](const auto* one) { return one->GameItemId() == id; });
    const auto record = std::ranges::find_if(records, [&](const auto& one) { return one.Identifier == id; });
    const Client::TBattleCharacter* sent = record == records.end() ? nullptr : &*record;
    using Texts = BattleCharacterTexts;
    auto add = [&](std::string_view name, const Engine::Any& value) {
      values[fmt::format("{}_char_{}_{}", isAttacking ? "attacker" : "defender", i + 1, name)] = value;
    };
    add("id", id);
    add("name", character.GameItem->Name());
    add("level", character.Level());
    add("ev", character.Evolution());
    add("rank", character.Quality());
    add("cosmic_stars", character.PromotionBuffing());
    const auto recorded = sent ? std::make_shared<GICharacterAttributeData>(character.GameItem, *sent) : team[i];
    add("stats", Texts::Stats(character, *recorded, fighter == fighters.end() ? nullptr : *fighter));
    add("gadgets", !isAttacking ? Texts::Gadgets(character, sent)
                   : gadgets    ? Texts::Gadgets(character, gadgets->GetGadgetsEquippedByCharacter(id))
                                : Texts::Gadgets(character, nullptr));
    add("gadget_set", Texts::GadgetSets(sent));
    add("synergies", Texts::Synergies(synergies ? synergies->GetReceivedSynergies(id) : SynergyManager::Synergies()));
  }
}

// Adds nothing unless the player has saved this team.
static void AddSavedTeam(Parameters& values) {
  const auto tabs = The<TeamTabsFacade>();
  const auto saved = tabs && tabs->IsTeamTabsAvailable() ? tabs->GetTeamAlreadySaved(*tabs->GetPlayerTeam()) : nullptr;
  if (!saved) return;
  values[TeamParameters::ID] = saved->Id;
  values[TeamParameters::NAME] = saved->Name;
  values[TeamParameters::SLOTS] = saved->Priority + 1;
}

// The battle's speed, and whether it was played automatically.
static Parameters ViewParameters() {
  const auto view = The<NewVadovFacade>()->VadovView;
  return {{"autoplay", view ? Engine::ToLower(Engine::EnumName(view->GetAutoPlayBehavior())) : Engine::Any()},
          {"battle_speed_end", The<EndMatchSystem>()->Speed}};
}

void TrackBattleCharacterStats(const Client::TBattleParameters& parameters, const EndedBattle& battle) {
  Parameters values;
  AddSavedTeam(values);
  if (auto selection = The<TeamSelectionFacade>()) values["team_selection_type"] = selection->GetAnalyticsSelection();
  const Battle::VadovModel& model = *battle.Instance->VadovModel;
  AddTeam(values, true, battle.Attackers, model.Team1, parameters.Attackers);
  AddTeam(values, false, battle.Defenders, model.Team2, parameters.Defenders);
  AnalyticsManager::Instance().TrackBattleCharacterStats(parameters.BattleId,
                                                         Engine::EnumName(battle.Instance->GameMode),
                                                         TutorialStatus::HasStep(), values, ViewParameters());
}

}  // namespace Quib
