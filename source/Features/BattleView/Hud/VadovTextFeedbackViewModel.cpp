#include "source/Features/BattleView/Hud/VadovTextFeedbackViewModel.h"

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"
#include "source/Features/BattleView/Hud/VadovTextFeedback.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

using Battle::EStatusEffectType;

DESCRIBE(VadovTextFeedbackViewModel, ViewModel, _areas, _damage, _criticalDamage, _immunity, _heal, _singleLineNeutral,
         _doubleLineNeutral);

static Engine::Ref<LocalizationService> Words() { return The<LocalizationService>(); }

void VadovTextFeedbackViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&VadovTextFeedbackViewModel::Begin, &VadovTextFeedbackViewModel::TellDamage,
                   &VadovTextFeedbackViewModel::TellDamageImmunity, &VadovTextFeedbackViewModel::TellHeal,
                   &VadovTextFeedbackViewModel::TellStatusEffect, &VadovTextFeedbackViewModel::TellCounter,
                   &VadovTextFeedbackViewModel::TellSturdy, &VadovTextFeedbackViewModel::TellCooldown,
                   &VadovTextFeedbackViewModel::TellGrantedResistance,
                   &VadovTextFeedbackViewModel::TellGrantedStatusResistance, &VadovTextFeedbackViewModel::TellResisted,
                   &VadovTextFeedbackViewModel::TellStatusResisted, &VadovTextFeedbackViewModel::TellAbsolutelyResisted,
                   &VadovTextFeedbackViewModel::TellStatusAbsolutelyResisted, &VadovTextFeedbackViewModel::TellAccuracy,
                   &VadovTextFeedbackViewModel::TellText, &VadovTextFeedbackViewModel::HideAll,
                   &VadovTextFeedbackViewModel::Reset>(this);
}

// ---- The places over the fighters

void VadovTextFeedbackViewModel::Begin(const InitializeTextFeedbackMessage& message) {
  if (auto* area = _areas.Add(message.SceneObject)) Place(*area, *message.SceneObject);
}

void VadovTextFeedbackViewModel::Place(CharacterTextFeedbackViewModel& area, const ISceneObject& fighter) const {
  const Engine::Vector2 feet = fighter.GetScreenPosition();
  area.RefreshLeftAnimation(feet);
  const auto& rect = *area.Owner().Find<Engine::UiRect>();
  if (const auto place = _areas.Parent->Find<Engine::UiRect>()->FromScreen(feet)) {
    area.Owner().SetLocalPosition({place->X, place->Y, 0});
  }
  if (const auto upper = rect.FromScreen(fighter.GetScreenPosition({0, 1, 0}))) area.SetUpperFeedbackPosition(*upper);
  if (const auto lower = rect.FromScreen(fighter.GetScreenPosition({0, 0.5f, 0})))
    area.SetLowerFeedbackPosition(*lower);
}

void VadovTextFeedbackViewModel::Say(Fighter fighter, Row row, const Template& look, TextFeedbackContext text) const {
  auto* area = _areas.Of(fighter);
  if (!area) return;
  Place(*area, *fighter);  // the fighter may have moved since the last text
  row == Row::Upper ? area->AddUpperFeedback(look, std::move(text)) : area->AddLowerFeedback(look, std::move(text));
}

void VadovTextFeedbackViewModel::HideAll(const HideAllTextFeedbackMessage&) {
  for (const auto& area : _areas) area->HideAllFeedbacks();
}

// ---- Blows and cures

static std::string WordOf(EOutcomeModifier modifier) {
  return Engine::ToUpper(Words()->GetLocalizedOutcomeModifier(modifier));
}

void VadovTextFeedbackViewModel::TellDamage(const TextFeedbackMessageDamageFeedbackPayload& message) {
  const int32_t amount = message.FeedbackPayload->DamageAmount;
  const std::string number = (amount == 0 ? "" : "-") + std::to_string(amount);
  const EOutcomeModifier outcome = message.FeedbackPayload->OutcomeModifier;
  switch (outcome) {
    case EOutcomeModifier::CriticalHit:
      return Say(message.SceneObject, Row::Upper, _criticalDamage, number);
    case EOutcomeModifier::Hit:
      return Say(message.SceneObject, Row::Upper, _damage, number);
    case EOutcomeModifier::Dodge:
      return Say(message.SceneObject, WordOf(outcome));
    case EOutcomeModifier::Miss:
      return Say(message.SceneObject, Row::Lower, _damage, WordOf(outcome));
    case EOutcomeModifier::None:
      return;
  }
}

void VadovTextFeedbackViewModel::TellDamageImmunity(const TextFeedbackMessageDamageImmunityFeedbackPayload& message) {
  Say(message.SceneObject, Row::Upper, _immunity,
      Words()->GetLocalizedStatusEffectName(EStatusEffectType::DamageImmunity));
}

void VadovTextFeedbackViewModel::TellHeal(const TextFeedbackMessageHealFeedbackPayload& message) {
  if (message.FeedbackPayload->OutcomeModifier == EOutcomeModifier::Miss) {
    Say(message.SceneObject, Row::Lower, _heal, WordOf(EOutcomeModifier::Miss));
  } else {
    Say(message.SceneObject, Row::Upper, _heal, "+" + std::to_string(message.FeedbackPayload->HealAmount));
  }
}

// ---- What lasts

void VadovTextFeedbackViewModel::TellStatusEffect(const TextFeedbackMessageApplyStatusEffectFeedbackPayload& message) {
  const auto& effect = *message.FeedbackPayload;
  Say(message.SceneObject, effect.OutcomeModifier == EOutcomeModifier::Miss
                               ? WordOf(EOutcomeModifier::Miss)
                               : Words()->GetLocalizedStatusEffectName(effect.StatusEffectType));
}

void VadovTextFeedbackViewModel::TellCounter(const TextFeedbackMessageCounterFeedbackPayload& message) {
  Say(message.SceneObject, Words()->GetCounterLabel());
}

void VadovTextFeedbackViewModel::TellSturdy(const TextFeedbackMessageSturdyPayload& message) {
  Say(message.SceneObject, Words()->GetLocalizedStatusEffectName(EStatusEffectType::Sturdy));
}

void VadovTextFeedbackViewModel::TellCooldown(const TextFeedbackMessageCooldownFeedbackPayload& message) {
  Say(message.SceneObject,
      message.FeedbackPayload->IsWarmup ? Words()->GetWarmupReducedLabel() : Words()->GetCooldownReducedLabel());
}

// ---- Resistance

void VadovTextFeedbackViewModel::SayResistance(Fighter fighter, const std::string& name, float power) const {
  Say(fighter, Row::Lower, _doubleLineNeutral, Engine::Format("{0}\n{1:#%}", name, power));
}
void VadovTextFeedbackViewModel::TellGrantedResistance(
    const TextFeedbackMessageGrantVadovEffectResistancePayload& message) {
  const auto& granted = *message.FeedbackPayload;
  SayResistance(message.SceneObject, Words()->GetGrantResistTypeName(granted.ResistanceType), granted.Power);
}
void VadovTextFeedbackViewModel::TellGrantedStatusResistance(
    const TextFeedbackMessageGrantStatusEffectResistancePayload& message) {
  const auto& granted = *message.FeedbackPayload;
  SayResistance(message.SceneObject, Words()->GetGrantResistTypeName(granted.ResistanceType), granted.Power);
}

void VadovTextFeedbackViewModel::TellResisted(const TextFeedbackMessageVadovEffectResistedPayload& message) {
  Say(message.SceneObject, Words()->GetResistEffectDescription(message.FeedbackPayload->ResistedEffect));
}
void VadovTextFeedbackViewModel::TellStatusResisted(const TextFeedbackMessageStatusEffectResistedPayload& message) {
  Say(message.SceneObject, Words()->GetResistEffectDescription(message.FeedbackPayload->ResistedEffect));
}

static constexpr const char* ABSOLUTE_RESISTANCE_FEEDBACK_LOC_KEY = "battle_feedback_absolute_resistance";
void VadovTextFeedbackViewModel::TellAbsolutelyResisted(
    const TextFeedbackMessageVadovEffectAbsoluteResistedPayload& message) {
  Say(message.SceneObject, Words()->Localize(ABSOLUTE_RESISTANCE_FEEDBACK_LOC_KEY));
}
void VadovTextFeedbackViewModel::TellStatusAbsolutelyResisted(
    const TextFeedbackMessageStatusEffectAbsoluteResistedPayload& message) {
  Say(message.SceneObject, Words()->Localize(ABSOLUTE_RESISTANCE_FEEDBACK_LOC_KEY));
}

void VadovTextFeedbackViewModel::TellAccuracy(const TextFeedbackMessageVadovEffectAccuracyPayload& message) {
  Say(message.SceneObject, Words()->GetAccuracyEffectDescription(message.FeedbackPayload->AccuracyEffect));
}

// ---- Whatever a clip says

void VadovTextFeedbackViewModel::TellText(const TextFeedbackMessage& message) {
  Say(message.SceneObject, message.IsUpperText ? Row::Upper : Row::Lower, _singleLineNeutral,
      {Words()->Localize(message.LocalizationKey), message.ColorHex});
}

}  // namespace Quib
