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
  void ShowDamage(const TextFeedbackMessageDamageFeedbackPayload& message);
  void ShowDamageImmunity(const TextFeedbackMessageDamageImmunityFeedbackPayload& message);
  void ShowHeal(const TextFeedbackMessageHealFeedbackPayload& message);
  void ShowStatusEffect(const TextFeedbackMessageApplyStatusEffectFeedbackPayload& message);
  void ShowCounter(const TextFeedbackMessageCounterFeedbackPayload& message);
  void ShowSturdy(const TextFeedbackMessageSturdyPayload& message);
  void ShowCooldown(const TextFeedbackMessageCooldownFeedbackPayload& message);
  void ShowGrantedResistance(const TextFeedbackMessageGrantVadovEffectResistancePayload& message);
  void ShowGrantedStatusResistance(const TextFeedbackMessageGrantStatusEffectResistancePayload& message);
  void ShowResisted(const TextFeedbackMessageVadovEffectResistedPayload& message);
  void ShowStatusResisted(const TextFeedbackMessageStatusEffectResistedPayload& message);
  void ShowAbsolutelyResisted(const TextFeedbackMessageVadovEffectAbsoluteResistedPayload& message);
  void ShowStatusAbsolutelyResisted(const TextFeedbackMessageStatusEffectAbsoluteResistedPayload& message);
  void ShowAccuracy(const TextFeedbackMessageVadovEffectAccuracyPayload& message);
  void HandleTextMessage(const TextFeedbackMessage& message);
  void HideAll(const HideAllTextFeedbackMessage&);
  void Reset(const ResetTextFeedbackSystemMessage&) { _areas.Clear(); }

  enum class Row : uint8_t { Upper, Lower };
  void Place(CharacterTextFeedbackViewModel& area, const ISceneObject& fighter) const;
  void ShowText(Fighter fighter, Row row, const Template& look, TextFeedbackContext text) const;
  void ShowText(Fighter fighter, std::string text) const {
    ShowText(fighter, Row::Lower, _singleLineNeutral, std::move(text));
  }
  void ShowResistance(Fighter fighter, const std::string& name, float power) const;

  FighterTags<CharacterTextFeedbackViewModel> _areas;
  Template _damage, _criticalDamage, _immunity, _heal, _singleLineNeutral, _doubleLineNeutral;
  DESCRIBED(VadovTextFeedbackViewModel)
};

}  // namespace Quib
