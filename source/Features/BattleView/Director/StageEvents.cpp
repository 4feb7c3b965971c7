/*
 * Maps each kind of battle event to the function that shows it on the stage. HandleEvent looks up
 * the event's kind in a table, and the row casts the event to its real type and calls the matching
 * Show overload. The overloads keep no state; they drive the parts of the view. Feedback goes
 * through two steps: outcomes are processed first and appear when they are flushed, either at once
 * or under the control of a skill's clips. Events therefore flush what earlier ones left before
 * they add their own.
 */
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Features/BattleView/Animation/ReactionManager.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/Director/EndMatch.h"
#include "source/Features/BattleView/Director/QuibUIView.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Feedback/FeedbackManager.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/BaseSceneObject.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"

// Shows each kind of event on the stage.
namespace Quib {

using namespace Battle;

// ---- Events that affect fighters

static void ShowOutcomes(QuibVadovView& view, OutcomeView outcomes) {
  // Flushing right after processing shows these outcomes at once, since no skill's clips are there
  // to time them.
  view.Feedback->ProcessFeedbacks(outcomes);
  view.Feedback->FlushFeedbacks();
}
static void Show(QuibVadovView& view, const OutOfTurnOutcomesVadovFlowEvent& e) { ShowOutcomes(view, e.Outcomes); }
// The single outcome is passed as a view of length 1, so it takes the same path as a whole list.
static void Show(QuibVadovView& view, const DebuffResistanceVadovFlowEvent& e) { ShowOutcomes(view, {&e.Outcome, 1}); }
static void Show(QuibVadovView& view, const DebuffAbsoluteResistanceVadovFlowEvent& e) {
  ShowOutcomes(view, {&e.Outcome, 1});
}
static void Show(QuibVadovView& view, const DebuffAccuracyVadovFlowEvent& e) { ShowOutcomes(view, {&e.Outcome, 1}); }

// A counter brings no outcomes to process here; it only makes those of the preceding action appear
// first.
static void Show(QuibVadovView& view, const CounterVadovFlowEvent&) { view.Feedback->FlushFeedbacks(); }
static void Show(QuibVadovView& view, const AssistVadovFlowEvent& e) {
  // The order matters: flushing after the next line would also release the assist's own outcome,
  // which is meant to stay pending.
  view.Feedback->FlushFeedbacks();
  view.Feedback->ProcessFeedbacks({&e.Outcome, 1});
}

// ---- A skill

// A fighter with one of these outcomes is highlighted before the hit.
static constexpr OutcomeKinds _essentialOutcomes = KindsOf(
    EOutcomeKind::ChangeTurnMeterOutcome, EOutcomeKind::RunAssistSkillOutcome, EOutcomeKind::EndAssistOutcome,
    EOutcomeKind::CounterOutcome, EOutcomeKind::DamageOutcome, EOutcomeKind::DamageOverTimeOutcome,
    EOutcomeKind::DecreaseCooldownOutcome, EOutcomeKind::DodgeOutcome, EOutcomeKind::GrantBossBuffOutcome,
    EOutcomeKind::GrantVadovEffectResistanceOutcome, EOutcomeKind::GrantSpecialBuffOutcome,
    EOutcomeKind::GrantStatusEffectResistanceOutcome, EOutcomeKind::HealOutcome, EOutcomeKind::HealOverTimeOutcome,
    EOutcomeKind::MissOutcome, EOutcomeKind::RemoveBossBuffOutcome, EOutcomeKind::RemoveSpecialBuffOutcome,
    EOutcomeKind::ResistVadovEffectOutcome, EOutcomeKind::DebuffResistStatusEffectOutcome,
    EOutcomeKind::StatusEffectAddOutcome, EOutcomeKind::StatusEffectEndedOutcome, EOutcomeKind::StealStatusOutcome,
    EOutcomeKind::UseSkillOutcome, EOutcomeKind::ReviveOutcome, EOutcomeKind::SturdyOutcome);

// Keeps the order of first appearance. A fighter hit three times by one skill has three outcomes
// but is listed once.
static void AddOnce(std::vector<std::string>& ids, const VadovCharacter& character) {
  if (std::ranges::find(ids, character.UniqueId) == ids.end()) ids.push_back(character.UniqueId);
}

// Sorts the targets of a skill into the lists that RunSkill needs. Say enemy A is damaged twice,
// enemy B has only an outcome outside the essential ones, and ally C is healed. DefenderIds is
// then A and B, EnemyIds is A alone, and AllyIds is C. The source counts as its own ally if it is
// a target.
static RunSkillData SkillOf(const CharacterSkillVadovFlowEvent& e) {
  RunSkillData skill{.SkillId = e.UsedSkill->Animation, .AttackerId = e.Source->UniqueId};
  for (const BaseEffectOutcome* outcome : e.EffectOutcomes) {
    const VadovCharacter& target = *outcome->Target;
    const bool isAlly = target.Team == e.Source->Team;
    // This comes before the check for essential outcomes, so an opponent takes its place on the
    // stage even if it isn't highlighted.
    if (!isAlly) AddOnce(skill.DefenderIds, target);
    if (!outcome->IsAny(_essentialOutcomes)) continue;
    const bool isNemesis = target.Tags.HasAnyTag(e.Source->NemesisTags);
    // The team is tested first, so an ally with a nemesis tag still counts as an ally. A nemesis
    // among the opponents goes into its own list and not into EnemyIds as well.
    AddOnce(isAlly ? skill.AllyIds : isNemesis ? skill.NemesisIds : skill.EnemyIds, target);
  }
  return skill;
}

static void Show(QuibVadovView& view, const CharacterSkillVadovFlowEvent& e) {
  // What is left from earlier events must appear before this skill's outcomes are added, or the
  // flush would show those too early.
  view.Feedback->FlushFeedbacks();
  view.Feedback->ProcessFeedbacks(e.EffectOutcomes);  // the skill's clips control when they appear
  // This pause doesn't depend on RunSkill, so an active skill that the stage doesn't know still
  // takes 0.3 seconds.
  if (e.UsedSkill->SkillType == ESkillType::Active) view.SetTimedBusyState(0.3f);
  view.RunSkill(SkillOf(e));
  std::vector<BaseEffectOutcome*> onOpponents;
  std::ranges::copy_if(e.EffectOutcomes, std::back_inserter(onOpponents),
                       [&](const auto* outcome) { return outcome->Target->Team != e.Source->Team; });
  // Reactions must be set after RunSkill, because the ResetScene inside it clears them. Only
  // outcomes on the other team count, so healing an ally sets no reaction.
  view.Reactions->SetReactions(onOpponents);
}

static void Show(QuibVadovView& view, const CharacterToggleSkillFlowEvent& e) {
  const ESkillType type = e.ToggleSkill->SkillType;
  // Toggles of other skill types are ignored, since only these three have a personality buff on
  // the status bar.
  if (type != ESkillType::Rivalry && type != ESkillType::Friendship && type != ESkillType::Nemesis) return;
  view.Interface->TogglePersonalitySkillBuff(e.Owner->UniqueId, *e.ToggleSkill, e.ToggleValue);
}

// ---- Knocked out and revived fighters

static void Show(QuibVadovView& view, const KOVadovFlowEvent& e) {
  for (const VadovCharacter* target : e.Targets) {
    const auto fallen = view.Objects->GetSceneObject(target->UniqueId, /*excludeHelpers=*/true);
    if (!fallen) continue;
    // The default animation also serves as the record that a fighter has fallen: Cheer reads it to
    // leave the fighter out.
    view.Animations->SetDefaultAnim(fallen->Identifier(), VadovViewConstants::AnimStateKoed);
    view.Animations->PlayAnimation(*fallen, VadovViewConstants::AnimStateKoed, /*useBlend=*/true, /*needToWait=*/false);
    view.Interface->RemoveStatusBar(fallen->Identifier());
    view.EffectFeedback->RemovePersistentBuffFeedback(*fallen);
    if (const auto actor = fallen.As<SceneActor>()) actor->PlayFadeOutAnimation();
  }
}

static void Show(QuibVadovView& view, const ReviveVadovFlowEvent& e) {
  const auto revived = view.Objects->GetSceneObject(e.Target->UniqueId, /*excludeHelpers=*/true);
  if (!revived) return;
  // Replacing the knocked-out default makes the fighter count as standing again, so Cheer will
  // include it if its team wins.
  view.Animations->SetDefaultAnim(revived->Identifier(), VadovViewConstants::AnimStateIdle);
  if (const auto actor = revived.As<SceneActor>()) actor->PlayFadeInAnimation();
}

static void Show(QuibVadovView& view, const IdleSwapVadovFlowEvent& e) { view.EffectFeedback->SwapIdleAnimation(e); }

// ---- The turns

static void Show(QuibVadovView& view, const StateChangeVadovFlowEvent& e) {
  // Leaving the end of the battle resets the feedback system; every other change of state shows
  // what is still pending.
  if (e.FromState == EVadovFlowState::BattleEnd) {
    view.Feedback->ResetFeedbackSystem();
  } else {
    view.Feedback->FlushFeedbacks();
  }
  // The reset comes after the feedback has been handled. It also clears the view's skill flag, so
  // WaitForInput resets again only if another skill is shown in between.
  if (e.FromState == EVadovFlowState::TurnEnd) view.ResetScene();
}

static void Show(QuibVadovView& view, const TurnStartFlowEvent& e) {
  if (e.IsValidAttacker) view.Interface->PingActionTimerBar(e.Attacker->UniqueId);
}

static void Show(QuibVadovView& view, const ActionTimerUpdateFlowEvent& e) {
  for (size_t i = 0; i < e.Characters.size(); ++i) {
    // FromValue is either empty for all characters or has an entry for each one, at the same index
    // as in Characters and ToValue. An empty list makes the bars refresh without a start value.
    const auto from = e.FromValue.empty() ? std::nullopt : std::optional(e.FromValue[i].ToFloat());
    view.Interface->UpdateActionTimerBar(e.Characters[i]->UniqueId, from, e.ToValue[i].ToFloat(), e.AnimationDuration);
  }
  // One pause covers all the bars, because they move at the same time. A duration of zero adds no
  // pause.
  view.SetTimedBusyState(e.AnimationDuration);
}

// ---- The beginning and the end

static void Show(QuibVadovView& view, const BattleBeforeStartFlowEvent& e) { view.AddStatusBars(e.AllCharacters); }

static void Show(QuibVadovView& view, const ApplyLostHpFlowEvent& e) {
  for (const VadovCharacter* character : e.VadovCharacters) {
    view.Interface->ShowStatusBar(*character);
    // A character that enters the battle with no health left gets its values first and then loses
    // the bar.
    if (!character->Stats.Health.IsAlive()) view.Interface->RemoveStatusBar(character->UniqueId);
  }
}

// The surviving winners cheer until the player leaves.
static void Cheer(QuibVadovView& view, EVadovTeam winners) {
  for (const auto& character : view.Characters->AllCharacters()) {
    const std::string& id = character->Identifier();
    const bool isFallen = view.Animations->IsDefaultAnim(id, VadovViewConstants::AnimStateKoed);
    // The default animation tells who has fallen, so this check must come before the next line
    // replaces it with the victory animation.
    if (isFallen || view.Characters->GetCharacterTeam(id) != winners) continue;
    view.Animations->SetDefaultAnim(id, VadovViewConstants::AnimStateVictory);
    view.Animations->PlayAnimation(id, VadovViewConstants::AnimStateVictory, /*useBlend=*/true, /*needToWait=*/false);
  }
}

static void Show(QuibVadovView& view, const BattleEndFlowEvent& e) {
  for (const auto& character : view.Characters->AllCharacters())
    view.Interface->RemoveStatusBar(character->Identifier());
  const bool hasWon = e.Stars > 0;
  // Zero stars means that the player lost, so Team2 cheers; with one star or more it is Team1.
  Cheer(view, hasWon ? EVadovTeam::Team1 : EVadovTeam::Team2);
  // The winners' camera is used only for the player's victory, and only if a camera component
  // exists.
  if (const auto cameras = MaestroCameraComponent::Instance(); cameras && hasWon) cameras->ShowWinners();
  EndMatch(e);
}

// ---- The table of all events

using ShowEvent = void (*)(QuibVadovView&, const BaseVadovFlowEvent&);

// Pairs the kind of E with a function that casts to E, so the cast is valid as long as an event's
// Kind equals the OwnKind of its class. The lambda captures nothing, which lets it become a plain
// function pointer.
template <class E>
static constexpr std::pair<EFlowEventKind, ShowEvent> MakeEntry() {
  return {E::OwnKind, [](QuibVadovView& view, const BaseVadovFlowEvent& e) { Show(view, static_cast<const E&>(e)); }};
}

// An event needs both a Show overload and a row here. The order of the rows has no effect on the
// result as long as each kind appears once.
static constexpr std::pair<EFlowEventKind, ShowEvent> _shown[] = {
    MakeEntry<ActionTimerUpdateFlowEvent>(),
    MakeEntry<ApplyLostHpFlowEvent>(),
    MakeEntry<AssistVadovFlowEvent>(),
    MakeEntry<BattleBeforeStartFlowEvent>(),
    MakeEntry<BattleEndFlowEvent>(),
    MakeEntry<CharacterSkillVadovFlowEvent>(),
    MakeEntry<CharacterToggleSkillFlowEvent>(),
    MakeEntry<CounterVadovFlowEvent>(),
    MakeEntry<DebuffAbsoluteResistanceVadovFlowEvent>(),
    MakeEntry<DebuffAccuracyVadovFlowEvent>(),
    MakeEntry<DebuffResistanceVadovFlowEvent>(),
    MakeEntry<IdleSwapVadovFlowEvent>(),
    MakeEntry<KOVadovFlowEvent>(),
    MakeEntry<OutOfTurnOutcomesVadovFlowEvent>(),
    MakeEntry<ReviveVadovFlowEvent>(),
    MakeEntry<StateChangeVadovFlowEvent>(),
    MakeEntry<TurnStartFlowEvent>(),
};

void QuibVadovView::HandleEvent(const BaseVadovFlowEvent& flowEvent) {
  const auto row = std::ranges::find(_shown, flowEvent.Kind, &std::pair<EFlowEventKind, ShowEvent>::first);
  // A kind without a row is passed over silently, so the battle goes on without showing anything
  // for it.
  if (row != std::end(_shown)) row->second(*this, flowEvent);
}

}  // namespace Quib
