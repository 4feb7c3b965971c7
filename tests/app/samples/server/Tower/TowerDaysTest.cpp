// Random days in an endurance tower with random errors. See RandomDays.
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "tests/support/RandomDays.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct TowerDaysTest : RandomDays {
  using State = EnduranceTowerFacade::State;
  static inline const std::vector<std::string> Friends{"chief", "judge", "mend", "sage", "wall"};

  static Engine::Ref<EnduranceTowerFacade> Towers() { return Locator().Resolve<EnduranceTowerFacade>(); }
  static State Known() {
    if (!Locator().Resolve<EnduranceTowerFacade>(true)) return nullptr;  // the game is restarting
    const auto event = Towers()->GetMainEnduranceTowerEvent();
    const State state = event ? Towers()->GetState(event->Id()) : nullptr;
    return state && !state->CacheOutdated ? state : nullptr;
  }
  static bool Lives(const std::string& id, const State& state) {
    const auto character = state->PlayerCollection.find(id);
    return character == state->PlayerCollection.end() || character->second.IsAlive;
  }

  void Do(const std::string& action, std::mt19937& random) override {
    if (!App->FramesUntil([] { return usleep(100), Known() != nullptr; }, 500)) return;
    const State state = Known();
    Towers()->SetCurrentEnduranceTowerEventInfo(Towers()->GetMainEnduranceTowerEvent());
    if (action == "claim") Towers()->RequestClaimStash("climb_1", state->CurrentStageId);
    if (action == "revive") Revive(state);
    if (action == "fight" || action == "flee") Climb(state, random, action == "flee");
  }
  void Climb(const State& state, std::mt19937& random, bool isFleeing) {
    ModePlayer::Team.clear();
    for (const std::string& id : Friends) {
      if (Lives(id, state) && ModePlayer::Team.size() < 3 && random() % 3 != 0) ModePlayer::Team.push_back(id);
    }
    if (ModePlayer::Team.empty() || !state->StashLocked) return;  // the screens wouldn't allow this battle
    UnseenBattle::Decide = {};
    if (isFleeing) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
    Fight("tower");
    UnseenBattle::Decide = {};
  }
  static void Revive(const State& state) {
    for (const std::string& id : Friends) {
      if (Lives(id, state)) continue;
      const GICharacterAttributeData fallen(Locator().Resolve<GameItemFacade>()->GetGameItemById<GICharacter>(id),
                                            {1, 1, 1});
      const auto price = Towers()->GetHealItem(fallen);
      if (price && Towers()->CheckCanBuy(*price)) Towers()->RequestHeal(fallen, *price);
    }
  }

  std::string Seen() override {
    const State state = Known();
    if (!state) return "nothing";
    std::map<std::string, std::string> hurt;
    for (const auto* team : {&state->PlayerCollection, &state->PredefinedAttackers, &state->StageDefenders}) {
      for (const auto& [id, health] : *team) {
        hurt[id] +=
            std::to_string(health.LostHp) + (health.IsAlive ? " " : "+ ") + std::to_string(health.ReviveCurveCounter);
      }
    }
    std::string seen = state->CurrentStageId + (state->StashLocked ? " " : " open ") +
                       std::to_string(state->StashContent.size()) + ": ";
    for (const auto& [id, how] : hurt) seen += id + " " + how + ", ";
    for (const auto& [id, amount] : OwnAmounts(Server)) seen += id + " " + std::to_string(amount) + ", ";
    return seen;
  }
};

TEST_F(TowerDaysTest, AfterRandomDaysTheTowerMatchesTheServer) {
  Run("/enduranceTower/", {"fight", "fight", "fight", "flee", "revive", "revive", "claim", "reset"});
  if (getenv("LONG_RUNS")) Run("/battle/finish", {"fight", "fight", "flee", "revive", "claim"});
}

}  // namespace
}  // namespace Quib
