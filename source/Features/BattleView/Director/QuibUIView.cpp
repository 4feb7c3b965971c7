/*
 * Turns what happens to the fighters into messages for the battle's interface: marks, avatars,
 * skill buttons and status bars. A method typically looks up the scene object behind an id, puts
 * it into a message and raises that through MessageRouter. No state is kept here between calls, so
 * what is on the screen lives with the receivers, and a mark or a bar stays until the matching
 * hide or remove call is made. The skill list takes more work: passive skills are filtered and
 * cooldown figures are worked out before it is sent.
 */
#include "source/Features/BattleView/Director/QuibUIView.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Features/Characters/SkillIconSetup.h"

namespace Quib {

using Morvent::MessageRouter;
using namespace Battle;

Engine::Ref<ISceneObject> QuibUIView::ObjectOf(const std::string& id) const {
  return _view.Objects->GetSceneObject(id, /*excludeHelpers=*/true);
}

// ---- The attacker and the target

void QuibUIView::SelectAttacker(VadovCharacter& attacker, const CharacterList& validTargets) {
  SendSkills(attacker, validTargets);
  MarkAttacker(attacker.UniqueId);
  // The attacker's avatar gets the full timer, whatever value the character holds at this moment.
  // SelectDefender sends the defender's real value instead.
  MessageRouter::RaiseMessage(
      AttackerAvatarUpdateMessage{{UIAvatarInfo::Of(attacker, VadovModel::MaxActionTimer.ToFloat())}});
}

// Puts the mark on the attacker's place in the row, wherever the attacker is now. Only the player's side has one.
void QuibUIView::MarkAttacker(const std::string& id) const {
  const auto attacker = ObjectOf(id);
  // An unknown id or a fighter on the defenders' layer ends the call before either message, so a
  // mark set earlier stays where it was.
  if (!attacker || attacker->Layer() == VadovViewConstants::DefenderSceneLayer()) return;
  const auto follower = attacker->GetSceneComponentOfType<FollowerComponent>();
  const auto place = follower ? follower->GetDefaultHelper() : nullptr;
  // Without a follower or a default helper, the fighter itself carries the mark.
  MessageRouter::RaiseMessage(SetSelectedAttacker{place ? place->SceneObject() : *attacker});
  MessageRouter::RaiseMessage(ShowAttackerSelection());
}

void QuibUIView::SelectDefender(const VadovCharacter& defender, bool isNemesis, bool isInstant) {
  MessageRouter::RaiseMessage(ShowDefenderSelection());
  const auto object = ObjectOf(defender.UniqueId);
  // For a fighter on another layer, or an id that isn't on the stage, SetSelectedDefender is left
  // out, while the avatar below is still updated.
  if (object && object->Layer() == VadovViewConstants::DefenderSceneLayer()) {
    MessageRouter::RaiseMessage(SetSelectedDefender{object, isInstant, isNemesis});
  }
  MessageRouter::RaiseMessage(
      DefenderAvatarUpdateMessage{{UIAvatarInfo::Of(defender, defender.ActionTimer().ToFloat())}});
}

void QuibUIView::HideSelection() {
  MessageRouter::RaiseMessage(HideAttackerSelection());
  MessageRouter::RaiseMessage(HideDefenderSelection());
}

void QuibUIView::StealthDefenderSelection(const std::string& currentDefenderId, const std::string& stealthDefenderId) {
  const auto hidden = ObjectOf(stealthDefenderId);
  MessageRouter::RaiseMessage(InvalidDefenderSelection{ObjectOf(currentDefenderId), hidden});
  // The ping goes to the fighter that was refused, because its own Hidden effect is the reason.
  // With a taunt the reason lies with the current defender, so TauntDefenderSelection pings that
  // one.
  MessageRouter::RaiseMessage(PingStatusEffectStatusBarMessage{hidden, EStatusEffectType::Hidden});
}

void QuibUIView::TauntDefenderSelection(const std::string& currentDefenderId, const std::string& invalidDefenderId) {
  const auto current = ObjectOf(currentDefenderId);
  MessageRouter::RaiseMessage(InvalidDefenderSelection{current, ObjectOf(invalidDefenderId)});
  MessageRouter::RaiseMessage(PingStatusEffectStatusBarMessage{current, EStatusEffectType::Taunt});
}

void QuibUIView::PingVadovTargets(const Ids& alliedIds, const Ids& enemyIds, const Ids& nemesisIds) {
  const auto objectsOf = [this](const Ids& ids) {
    return _view.Objects->GetSceneObjects(ids, /*excludeHelpers=*/true);
  };
  MessageRouter::RaiseMessage(Quib::PingVadovTargets{.AlliedTargets = objectsOf(alliedIds),
                                                     .NemesisTargets = objectsOf(nemesisIds),
                                                     .EnemyTargets = objectsOf(enemyIds)});
}

// ---- The attacker's skills

void QuibUIView::ShowUI() {
  MessageRouter::RaiseMessage(ShowAttackerSkills());
  MessageRouter::RaiseMessage(ShowAvatarMessage());
}
void QuibUIView::HideUI() {
  MessageRouter::RaiseMessage(HideAttackerSkills());
  MessageRouter::RaiseMessage(HideAvatarMessage());
}

// The info points to the skill instead of copying it, so the skill must outlive every use of the
// message. If there is no setup for the HUD buttons, the background is a default colour.
static UISkillInfo DescribeSkill(const ISkill& skill) {
  const auto icons = SkillIconSetup::GetSkillIconSetup(ESkillIconSetupType::HudButtons);
  return {.Skill = &skill,
          .Id = skill.Id,
          .BgColor = icons ? icons->GetIconSetup(skill.Icon).BgColor : Engine::Color(),
          .IsAvailable = skill.Available};
}

static UISkillInfo DescribeButton(const VadovActiveSkill& skill, bool isSilenced) {
  UISkillInfo info = DescribeSkill(skill);
  info.IsActive = skill.IsAvailable(isSilenced);
  info.CurrentCooldown = skill.CurrentCooldown();
  // The scale matches the phase the skill is in. With a warmup of 2 and a cooldown of 4, the
  // maximum is 2 until the skill has warmed up and 4 from then on.
  info.MaxCooldown = skill.HasWarmedUp() ? skill.Cooldown : skill.Warmup;
  info.Order = skill.Cooldown;
  return info;
}

// Decides whether a passive skill is listed for this attacker and these targets. A rivalry or
// friendship is hidden only while its toggle is off; one without a toggle is shown. A nemesis
// skill needs at least one valid target with a matching tag, so an empty target list hides it.
static bool IsShown(VadovPassiveSkill& skill, const VadovCharacter& attacker, const CharacterList& validTargets) {
  switch (skill.SkillType) {
    case ESkillType::Invisible:
      return false;
    case ESkillType::Rivalry:
    case ESkillType::Friendship:
      return !skill.AsToggle() || skill.AsToggle()->IsTurnedOn();
    case ESkillType::Nemesis:
      return std::ranges::any_of(
          validTargets, [&](const VadovCharacter* target) { return target->Tags.HasAnyTag(attacker.NemesisTags); });
    default:
      return true;
  }
}

void QuibUIView::SendSkills(VadovCharacter& attacker, const CharacterList& validTargets) const {
  SetAttackerSkills message{.Attacker = attacker};
  for (const VadovActiveSkill* skill : attacker.ActiveSkills()) {
    message.VadovSkills.push_back(DescribeButton(*skill, attacker.IsSilenced()));
  }
  for (VadovPassiveSkill* skill : attacker.PassiveSkills()) {
    // Passive skills get the plain description, without the cooldown figures that DescribeButton
    // adds.
    if (IsShown(*skill, attacker, validTargets)) message.PassiveSkills.push_back(DescribeSkill(*skill));
  }
  MessageRouter::RaiseMessage(message);
}

// ---- Status bars

void QuibUIView::AddStatusBar(VadovCharacter& character) {
  // The side and the name form a lower-case key: "Rook" in Team1 gives "attacker_rook", and in the
  // other team "defender_rook".
  const std::string side = character.Team == EVadovTeam::Team1 ? "attacker_" : "defender_";
  MessageRouter::RaiseMessage(AddStatusBarMessage{character.GameItemId(), character.Team, ObjectOf(character.UniqueId),
                                                  Engine::ToLower(side + character.Name), character});
  ShowStatusBar(character);
}

void QuibUIView::ShowStatusBar(const VadovCharacter& character) {
  const auto object = ObjectOf(character.UniqueId);
  const HealthStat& health = character.Stats.Health;
  MessageRouter::RaiseMessage(ShowStatusBarMessage{object, health.IsAlive()});
  // The health is set without a transition, so the bar starts at its value and doesn't slide to
  // it.
  MessageRouter::RaiseMessage(
      HealthStatusBarMessage{/*AnimateTransition=*/false, health.StartingHealth(), health.BaseValue(), object});
}

void QuibUIView::RemoveStatusBar(const std::string& id) {
  MessageRouter::RaiseMessage(RemoveStatusBarMessage{ObjectOf(id)});
}

void QuibUIView::UpdateActionTimerBar(const std::string& id, std::optional<float> fromValue, float toValue,
                                      float duration) {
  // With a start value the bar runs from there to the target. Without one a different message is
  // sent, which carries only the target value and the duration.
  if (fromValue) {
    MessageRouter::RaiseMessage(ActionTimerStatusBarMessage{duration, ObjectOf(id), *fromValue, toValue});
  } else {
    MessageRouter::RaiseMessage(ActionTimerRefreshStatusBarMessage{duration, ObjectOf(id), toValue});
  }
}

void QuibUIView::PingActionTimerBar(const std::string& id) {
  MessageRouter::RaiseMessage(ActionTimerPingMessage{ObjectOf(id)});
}

void QuibUIView::TogglePersonalitySkillBuff(const std::string& id, const ISkill& relatedSkill, bool isOn) {
  MessageRouter::RaiseMessage(PersonalityStatusBarMessage{EBuffPolarity::Buff, &relatedSkill, ObjectOf(id), isOn});
}

}  // namespace Quib
