#include "source/Features/BattleView/Hud/VadovTextFeedbackViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"
#include "source/Features/BattleView/Hud/VadovTextFeedback.h"
#include "source/Game/BattleData/BattleTexts.h"

namespace Quib {

using Battle::EStatusEffectType;

DESCRIBE(VadovTextFeedbackViewModel, ViewModel, _areas, _damage, _criticalDamage, _immunity, _heal, _singleLineNeutral,
         _doubleLineNeutral);

void VadovTextFeedbackViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&VadovTextFeedbackViewModel::Begin, &VadovTextFeedbackViewModel::ShowDamage,
                   &VadovTextFeedbackViewModel::ShowDamageImmunity, &VadovTextFeedbackViewModel::ShowHeal,
                   &VadovTextFeedbackViewModel::ShowStatusEffect, &VadovTextFeedbackViewModel::ShowCounter,
                   &VadovTextFeedbackViewModel::ShowSturdy, &VadovTextFeedbackViewModel::ShowCooldown,
                   &VadovTextFeedbackViewModel::ShowGrantedResistance,
                   &VadovTextFeedbackViewModel::ShowGrantedStatusResistance, &VadovTextFeedbackViewModel::ShowResisted,
                   &VadovTextFeedbackViewModel::ShowStatusResisted, &VadovTextFeedbackViewModel::ShowAbsolutelyResisted,
                   &VadovTextFeedbackViewModel::ShowStatusAbsolutelyResisted, &VadovTextFeedbackViewModel::ShowAccuracy,
                   &VadovTextFeedbackViewModel::HandleTextMessage, &VadovTextFeedbackViewModel::HideAll,
                   &VadovTextFeedbackViewModel::Reset>(this);
}

// ---- The areas over the fighters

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

void VadovTextFeedbackViewModel::ShowText(Fighter fighter, Row row, const Template& look,
                                          TextFeedbackContext text) const {
  auto* area = _areas.Of(fighter);
  if (!area) return;
  Place(*area, *fighter);  // the fighter may have moved since the last text
  row == Row::Upper ? area->AddUpperFeedback(look, std::move(text)) : area->AddLowerFeedback(look, std::move(text));
}

void VadovTextFeedbackViewModel::HideAll(const HideAllTextFeedbackMessage&) {
  for (const auto& area : _areas) area->HideAllFeedbacks();
}

// ---- Damage and healing

static std::string MissText() { return Engine::ToUpper(Localized("info_effect_miss")); }

void VadovTextFeedbackViewModel::ShowDamage(const TextFeedbackMessageDamageFeedbackPayload& message) {
  const int32_t amount = message.FeedbackPayload->DamageAmount;
  const std::string number = (amount == 0 ? "" : "-") + std::to_string(amount);
  switch (message.FeedbackPayload->OutcomeModifier) {
    case EOutcomeModifier::CriticalHit:
      return ShowText(message.SceneObject, Row::Upper, _criticalDamage, number);
    case EOutcomeModifier::Hit:
      return ShowText(message.SceneObject, Row::Upper, _damage, number);
    case EOutcomeModifier::Dodge:
      return ShowText(message.SceneObject, Engine::ToUpper(Localized("info_effect_dodge")));
    case EOutcomeModifier::Miss:
      return ShowText(message.SceneObject, Row::Lower, _damage, MissText());
    case EOutcomeModifier::None:
      return;
  }
}

void VadovTextFeedbackViewModel::ShowDamageImmunity(const TextFeedbackMessageDamageImmunityFeedbackPayload& message) {
  ShowText(message.SceneObject, Row::Upper, _immunity, GetLocalizedStatusEffectName(EStatusEffectType::DamageImmunity));
}

void VadovTextFeedbackViewModel::ShowHeal(const TextFeedbackMessageHealFeedbackPayload& message) {
  if (message.FeedbackPayload->OutcomeModifier == EOutcomeModifier::Miss) {
    ShowText(message.SceneObject, Row::Lower, _heal, MissText());
  } else {
    ShowText(message.SceneObject, Row::Upper, _heal, "+" + std::to_string(message.FeedbackPayload->HealAmount));
  }
}

// ---- Status effects

void VadovTextFeedbackViewModel::ShowStatusEffect(const TextFeedbackMessageApplyStatusEffectFeedbackPayload& message) {
  const auto& effect = *message.FeedbackPayload;
  ShowText(message.SceneObject, effect.OutcomeModifier == EOutcomeModifier::Miss
                                    ? MissText()
                                    : GetLocalizedStatusEffectName(effect.StatusEffectType));
}

void VadovTextFeedbackViewModel::ShowCounter(const TextFeedbackMessageCounterFeedbackPayload& message) {
  ShowText(message.SceneObject, Localized("info_effect_counter"));
}

void VadovTextFeedbackViewModel::ShowSturdy(const TextFeedbackMessageSturdyPayload& message) {
  ShowText(message.SceneObject, GetLocalizedStatusEffectName(EStatusEffectType::Sturdy));
}

void VadovTextFeedbackViewModel::ShowCooldown(const TextFeedbackMessageCooldownFeedbackPayload& message) {
  ShowText(message.SceneObject, Localized(message.FeedbackPayload->IsWarmup ? "info_effect_reduced_warmup"
                                                                            : "info_effect_reduced_cooldown"));
}

// ---- Resistance

void VadovTextFeedbackViewModel::ShowResistance(Fighter fighter, const std::string& name, float power) const {
  ShowText(fighter, Row::Lower, _doubleLineNeutral, Engine::Format("{0}\n{1:#%}", name, power));
}
void VadovTextFeedbackViewModel::ShowGrantedResistance(
    const TextFeedbackMessageGrantVadovEffectResistancePayload& message) {
  const auto& granted = *message.FeedbackPayload;
  ShowResistance(message.SceneObject, GetGrantResistTypeName(granted.ResistanceType), granted.Power);
}
void VadovTextFeedbackViewModel::ShowGrantedStatusResistance(
    const TextFeedbackMessageGrantStatusEffectResistancePayload& message) {
  const auto& granted = *message.FeedbackPayload;
  ShowResistance(message.SceneObject, GetGrantResistTypeName(granted.ResistanceType), granted.Power);
}

void VadovTextFeedbackViewModel::ShowResisted(const TextFeedbackMessageVadovEffectResistedPayload& message) {
  ShowText(message.SceneObject, GetResistEffectDescription(message.FeedbackPayload->ResistedEffect));
}
void VadovTextFeedbackViewModel::ShowStatusResisted(const TextFeedbackMessageStatusEffectResistedPayload& message) {
  ShowText(message.SceneObject, GetResistEffectDescription(message.FeedbackPayload->ResistedEffect));
}

static constexpr const char* ABSOLUTE_RESISTANCE_FEEDBACK_LOC_KEY = "battle_feedback_absolute_resistance";
void VadovTextFeedbackViewModel::ShowAbsolutelyResisted(
    const TextFeedbackMessageVadovEffectAbsoluteResistedPayload& message) {
  ShowText(message.SceneObject, Localized(ABSOLUTE_RESISTANCE_FEEDBACK_LOC_KEY));
}
void VadovTextFeedbackViewModel::ShowStatusAbsolutelyResisted(
    const TextFeedbackMessageStatusEffectAbsoluteResistedPayload& message) {
  ShowText(message.SceneObject, Localized(ABSOLUTE_RESISTANCE_FEEDBACK_LOC_KEY));
}

void VadovTextFeedbackViewModel::ShowAccuracy(const TextFeedbackMessageVadovEffectAccuracyPayload& message) {
  ShowText(message.SceneObject, GetAccuracyEffectDescription(message.FeedbackPayload->AccuracyEffect));
}

// ---- Any other text

void VadovTextFeedbackViewModel::HandleTextMessage(const TextFeedbackMessage& message) {
  ShowText(message.SceneObject, message.IsUpperText ? Row::Upper : Row::Lower, _singleLineNeutral,
           {Localized(message.LocalizationKey), message.ColorHex});
}

}  // namespace Quib
