#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/CharacterTextFeedbackViewModel.h"
#include "source/Features/BattleView/Hud/FighterTags.h"
#include "source/Features/BattleView/TextFeedbackMessages.h"

namespace Quib {

// The numbers and words that float up from the fighters: damage, healing, effects and resistance.
class VadovTextFeedbackViewModel : public ViewModel {
 public:
  void HandleCreation() override;

 private:
  using Template = CharacterTextFeedbackViewModel::Template;
  using Fighter = const Engine::Ref<ISceneObject>&;

  void Begin(const InitializeTextFeedbackMessage& message);
  void TellDamage(const TextFeedbackMessageDamageFeedbackPayload& message);
  void TellDamageImmunity(const TextFeedbackMessageDamageImmunityFeedbackPayload& message);
  void TellHeal(const TextFeedbackMessageHealFeedbackPayload& message);
  void TellStatusEffect(const TextFeedbackMessageApplyStatusEffectFeedbackPayload& message);
  void TellCounter(const TextFeedbackMessageCounterFeedbackPayload& message);
  void TellSturdy(const TextFeedbackMessageSturdyPayload& message);
  void TellCooldown(const TextFeedbackMessageCooldownFeedbackPayload& message);
  void TellGrantedResistance(const TextFeedbackMessageGrantVadovEffectResistancePayload& message);
  void TellGrantedStatusResistance(const TextFeedbackMessageGrantStatusEffectResistancePayload& message);
  void TellResisted(const TextFeedbackMessageVadovEffectResistedPayload& message);
  void TellStatusResisted(const TextFeedbackMessageStatusEffectResistedPayload& message);
  void TellAbsolutelyResisted(const TextFeedbackMessageVadovEffectAbsoluteResistedPayload& message);
  void TellStatusAbsolutelyResisted(const TextFeedbackMessageStatusEffectAbsoluteResistedPayload& message);
  void TellAccuracy(const TextFeedbackMessageVadovEffectAccuracyPayload& message);
  void TellText(const TextFeedbackMessage& message);
  void HideAll(const HideAllTextFeedbackMessage&);
  void Reset(const ResetTextFeedbackSystemMessage&) { _areas.Clear(); }

  enum class Row : uint8_t { Upper, Lower };
  void Place(CharacterTextFeedbackViewModel& area, const ISceneObject& fighter) const;
  void Say(Fighter fighter, Row row, const Template& look, TextFeedbackContext text) const;
  void Say(Fighter fighter, std::string text) const { Say(fighter, Row::Lower, _singleLineNeutral, std::move(text)); }
  void SayResistance(Fighter fighter, const std::string& name, float power) const;

  FighterTags<CharacterTextFeedbackViewModel> _areas;
  Template _damage, _criticalDamage, _immunity, _heal, _singleLineNeutral, _doubleLineNeutral;
  DESCRIBED(VadovTextFeedbackViewModel)
};

}  // namespace Quib
