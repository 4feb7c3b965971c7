#include "source/Features/BattleView/Director/TurnForecast.h"

#include <numeric>

#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib {

using namespace Battle;

static constexpr size_t TURN_ORDER_COUNT = 5;

// ---- The order of turns

// A copy of a fighter's action bar, which can be filled without changing the fighter.
struct ActionBar {
  VadovCharacter* Character;
  CustomFloat Timer, Step;  // of one tick
  bool CanAct;
  bool IsReady() const { return CanAct && Timer >= VadovModel::MaxActionTimer; }
};

static std::vector<ActionBar> BarsOf(const VadovModel& model) {
  const CustomFloat speedMultiplier = model.GlobalDataProvider()[EGlobalVadovVariable::SpeedMultiplier];
  std::vector<ActionBar> bars;
  for (VadovCharacter* character : model.AllCharacters) {
    const CustomFloat step = character->Stats.Speed.CurrentValue() * speedMultiplier;
    if (!character->IsKnockedOut())
      bars.push_back({character, character->ActionTimer(), step, character->HasAvailableSkills()});
  }
  return bars;
}

// Returns the number of ticks until the first bar is full. No value if no bar will ever be full.
static std::optional<int32_t> TicksLeft(const std::vector<ActionBar>& bars) {
  std::optional<int32_t> least;
  for (const ActionBar& bar : bars) {
    if (bar.IsReady()) return 0;
    if (!bar.CanAct || bar.Step.Sign() <= 0) continue;
    const int64_t ticks = CustomFloat::CountSteps(VadovModel::MaxActionTimer - bar.Timer, bar.Step);
    least = int32_t(std::min<int64_t>(ticks, least.value_or(INT32_MAX)));
  }
  return least;
}

// Fills all bars until one is full, and returns the fullest; of equal ones the first. Null: no bar will ever be full.
static ActionBar* NextOf(std::vector<ActionBar>& bars) {
  const auto ticks = TicksLeft(bars);
  if (!ticks) return nullptr;
  ActionBar* next = nullptr;
  for (ActionBar& bar : bars) {
    bar.Timer += bar.Step * *ticks;
    if (bar.IsReady() && (!next || bar.Timer > next->Timer)) next = &bar;
  }
  return next;
}

TurnForecast PredictTurns(const VadovModel& model, const VadovCharacter* turnOwner) {
  std::vector<ActionBar> bars = BarsOf(model);
  TurnForecast turns;
  const auto owner = std::ranges::find(bars, turnOwner, &ActionBar::Character);
  ActionBar* next = owner == bars.end() ? NextOf(bars) : &*owner;
  for (; next && turns.size() < TURN_ORDER_COUNT; next = NextOf(bars)) {
    turns.push_back({next->Character});
    next->Timer = CustomFloat::Zero;
  }
  if (turns.size() < TURN_ORDER_COUNT) return {};
  UpdateStatuses(turns);
  return turns;
}

// ---- The statuses that are still active in that turn

// Returns for how many turns of the character a status remains.
static int32_t TurnsLeft(const VadovCharacter& character, Tag status) {
  int32_t turns = 0;
  for (const ActiveEffect* effect : character.ActiveEffects) {
    const auto& tags = effect->Effect->AppliedTags;
    if (std::ranges::find(tags, status) != tags.end()) turns = std::max(turns, effect->RemainingTicks);
  }
  return turns;
}

void UpdateStatuses(TurnForecast& turns) {
  for (size_t i = 0; i < turns.size(); ++i) {
    PredictedTurn& turn = turns[i];
    const auto before =
        std::ranges::count(turns.begin(), turns.begin() + ptrdiff_t(i), turn.Character, &PredictedTurn::Character);
    turn.IsFrozen = TurnsLeft(*turn.Character, TagManager::StatusEffect::Frozen) > before;
    turn.IsStunned = TurnsLeft(*turn.Character, TagManager::StatusEffect::Stun) > before;
    turn.IsShocked = turn.Character->Tags.HasTag(TagManager::StatusEffect::Shock);
  }
}

// ---- The points

std::optional<std::vector<int32_t>> PredictScores(const BattleInstance& battle, int32_t turnCount) {
  bool isCounted = false;
  std::vector<int32_t> points(TURN_ORDER_COUNT);
  for (const auto& rule : battle.VadovModel->ScoringModule->ScoringRules) {
    const auto* turns = dynamic_cast<const BattleTurnsScoringRule*>(&*rule);
    if (!turns) continue;
    isCounted = true;
    for (size_t i = 0; i < points.size(); ++i) {
      const int32_t turn = turnCount + int32_t(i);
      const bool isWithin = turns->MinTurns <= turn && (turn <= turns->MaxTurns || turns->MaxTurns == -1);
      if (isWithin) points[i] += turns->Points();
    }
  }
  if (!isCounted) return {};
  std::adjacent_difference(points.begin(), points.end(), points.begin());
  return points;
}

}  // namespace Quib
