#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"

#include "engine/core/Error.h"

namespace Quib {

DamageFeedbackPayload::DamageFeedbackPayload(const Battle::DamageOutcome&) {
  Engine::NotBuilt("DamageFeedbackPayload::DamageFeedbackPayload");
}
DamageFeedbackPayload::DamageFeedbackPayload(const Battle::DamageOverTimeOutcome&) {
  Engine::NotBuilt("DamageFeedbackPayload::DamageFeedbackPayload");
}
DamageFeedbackPayload::DamageFeedbackPayload(const Battle::DodgeOutcome&) {
  Engine::NotBuilt("DamageFeedbackPayload::DamageFeedbackPayload");
}
bool DamageFeedbackPayload::Absorb(const DamageFeedbackPayload&) { Engine::NotBuilt("DamageFeedbackPayload::Absorb"); }
void DamageFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("DamageFeedbackPayload::DispatchFeedback");
}

void DamageImmunityFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("DamageImmunityFeedbackPayload::DispatchFeedback");
}

HealFeedbackPayload::HealFeedbackPayload(const Battle::HealOutcome&) {
  Engine::NotBuilt("HealFeedbackPayload::HealFeedbackPayload");
}
HealFeedbackPayload::HealFeedbackPayload(const Battle::HealOverTimeOutcome&) {
  Engine::NotBuilt("HealFeedbackPayload::HealFeedbackPayload");
}
bool HealFeedbackPayload::Absorb(const HealFeedbackPayload&) { Engine::NotBuilt("HealFeedbackPayload::Absorb"); }
void HealFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("HealFeedbackPayload::DispatchFeedback");
}

ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload(const Battle::StatusEffectAddOutcome&) {
  Engine::NotBuilt("ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload");
}
ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload(const Battle::StatusEffectEndedOutcome&) {
  Engine::NotBuilt("ApplyStatusEffectFeedbackPayload::ApplyStatusEffectFeedbackPayload");
}
bool ApplyStatusEffectFeedbackPayload::Absorb(const ApplyStatusEffectFeedbackPayload&) {
  Engine::NotBuilt("ApplyStatusEffectFeedbackPayload::Absorb");
}
void ApplyStatusEffectFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("ApplyStatusEffectFeedbackPayload::DispatchFeedback");
}

CounterFeedbackPayload::CounterFeedbackPayload(const Battle::CounterOutcome&) {
  Engine::NotBuilt("CounterFeedbackPayload::CounterFeedbackPayload");
}
void CounterFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("CounterFeedbackPayload::DispatchFeedback");
}

CooldownFeedbackPayload::CooldownFeedbackPayload(const Battle::DecreaseCooldownOutcome&) {
  Engine::NotBuilt("CooldownFeedbackPayload::CooldownFeedbackPayload");
}
void CooldownFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("CooldownFeedbackPayload::DispatchFeedback");
}

void SturdyFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("SturdyFeedbackPayload::DispatchFeedback");
}

GrantVadovEffectResistancePayload::GrantVadovEffectResistancePayload(const Battle::GrantVadovEffectResistanceOutcome&) {
  Engine::NotBuilt("GrantVadovEffectResistancePayload::GrantVadovEffectResistancePayload");
}
void GrantVadovEffectResistancePayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("GrantVadovEffectResistancePayload::DispatchFeedback");
}

GrantStatusEffectResistancePayload::GrantStatusEffectResistancePayload(
    const Battle::GrantStatusEffectResistanceOutcome&) {
  Engine::NotBuilt("GrantStatusEffectResistancePayload::GrantStatusEffectResistancePayload");
}
void GrantStatusEffectResistancePayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("GrantStatusEffectResistancePayload::DispatchFeedback");
}

VadovEffectResistedPayload::VadovEffectResistedPayload(const Battle::ResistVadovEffectOutcome&) {
  Engine::NotBuilt("VadovEffectResistedPayload::VadovEffectResistedPayload");
}
void VadovEffectResistedPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("VadovEffectResistedPayload::DispatchFeedback");
}

VadovEffectAbsoluteResistedPayload::VadovEffectAbsoluteResistedPayload(
    const Battle::AbsoluteResistVadovEffectOutcome&) {
  Engine::NotBuilt("VadovEffectAbsoluteResistedPayload::VadovEffectAbsoluteResistedPayload");
}
void VadovEffectAbsoluteResistedPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("VadovEffectAbsoluteResistedPayload::DispatchFeedback");
}

StatusEffectResistedPayload::StatusEffectResistedPayload(const Battle::DebuffResistStatusEffectOutcome&) {
  Engine::NotBuilt("StatusEffectResistedPayload::StatusEffectResistedPayload");
}
void StatusEffectResistedPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("StatusEffectResistedPayload::DispatchFeedback");
}

StatusEffectAbsoluteResistedPayload::StatusEffectAbsoluteResistedPayload(
    const Battle::DebuffAbsoluteResistStatusEffectOutcome&) {
  Engine::NotBuilt("StatusEffectAbsoluteResistedPayload::StatusEffectAbsoluteResistedPayload");
}
void StatusEffectAbsoluteResistedPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("StatusEffectAbsoluteResistedPayload::DispatchFeedback");
}

StatusEffectAccuracyPayload::StatusEffectAccuracyPayload(const Battle::DebuffAccuracyStatusEffectOutcome&) {
  Engine::NotBuilt("StatusEffectAccuracyPayload::StatusEffectAccuracyPayload");
}
void StatusEffectAccuracyPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("StatusEffectAccuracyPayload::DispatchFeedback");
}

ChangeTurnMeterFeedbackPayload::ChangeTurnMeterFeedbackPayload(const Battle::ChangeTurnMeterOutcome&) {
  Engine::NotBuilt("ChangeTurnMeterFeedbackPayload::ChangeTurnMeterFeedbackPayload");
}
bool ChangeTurnMeterFeedbackPayload::Absorb(const ChangeTurnMeterFeedbackPayload&) {
  Engine::NotBuilt("ChangeTurnMeterFeedbackPayload::Absorb");
}
void ChangeTurnMeterFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("ChangeTurnMeterFeedbackPayload::DispatchFeedback");
}

HealthChangeFeedbackPayload::HealthChangeFeedbackPayload(const Battle::IHealthChangeOutcome&) {
  Engine::NotBuilt("HealthChangeFeedbackPayload::HealthChangeFeedbackPayload");
}
void HealthChangeFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("HealthChangeFeedbackPayload::DispatchFeedback");
}

void MissFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("MissFeedbackPayload::DispatchFeedback");
}

void GrantAssistFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("GrantAssistFeedbackPayload::DispatchFeedback");
}

void RemoveAssistFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("RemoveAssistFeedbackPayload::DispatchFeedback");
}

GrantBossBuffFeedbackPayload::GrantBossBuffFeedbackPayload(const Battle::GrantBossBuffOutcome&) {
  Engine::NotBuilt("GrantBossBuffFeedbackPayload::GrantBossBuffFeedbackPayload");
}
void GrantBossBuffFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("GrantBossBuffFeedbackPayload::DispatchFeedback");
}

RemoveBossBuffFeedbackPayload::RemoveBossBuffFeedbackPayload(const Battle::RemoveBossBuffOutcome&) {
  Engine::NotBuilt("RemoveBossBuffFeedbackPayload::RemoveBossBuffFeedbackPayload");
}
void RemoveBossBuffFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("RemoveBossBuffFeedbackPayload::DispatchFeedback");
}

GrantSpecialBuffFeedbackPayload::GrantSpecialBuffFeedbackPayload(const Battle::GrantSpecialBuffOutcome&) {
  Engine::NotBuilt("GrantSpecialBuffFeedbackPayload::GrantSpecialBuffFeedbackPayload");
}
void GrantSpecialBuffFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("GrantSpecialBuffFeedbackPayload::DispatchFeedback");
}

RemoveSpecialBuffFeedbackPayload::RemoveSpecialBuffFeedbackPayload(const Battle::RemoveSpecialBuffOutcome&) {
  Engine::NotBuilt("RemoveSpecialBuffFeedbackPayload::RemoveSpecialBuffFeedbackPayload");
}
void RemoveSpecialBuffFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("RemoveSpecialBuffFeedbackPayload::DispatchFeedback");
}

RemoveStatusFeedbackPayload::RemoveStatusFeedbackPayload(const Battle::RemoveStatusOutcome&) {
  Engine::NotBuilt("RemoveStatusFeedbackPayload::RemoveStatusFeedbackPayload");
}
void RemoveStatusFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("RemoveStatusFeedbackPayload::DispatchFeedback");
}

void StealStatusFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("StealStatusFeedbackPayload::DispatchFeedback");
}

void ConvertStatusFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("ConvertStatusFeedbackPayload::DispatchFeedback");
}

void ScrambleFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("ScrambleFeedbackPayload::DispatchFeedback");
}

ReviveFeedbackPayload::ReviveFeedbackPayload(const Battle::ReviveOutcome&) {
  Engine::NotBuilt("ReviveFeedbackPayload::ReviveFeedbackPayload");
}
void ReviveFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("ReviveFeedbackPayload::DispatchFeedback");
}

VisualEffectFeedbackPayload::VisualEffectFeedbackPayload(const Battle::VisualEffectOutcome&) {
  Engine::NotBuilt("VisualEffectFeedbackPayload::VisualEffectFeedbackPayload");
}
void VisualEffectFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("VisualEffectFeedbackPayload::DispatchFeedback");
}

ScoreFeedbackPayload::ScoreFeedbackPayload(const Battle::ScoreOutcome&) {
  Engine::NotBuilt("ScoreFeedbackPayload::ScoreFeedbackPayload");
}
void ScoreFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("ScoreFeedbackPayload::DispatchFeedback");
}

BattleAchievementFeedbackPayload::BattleAchievementFeedbackPayload(const Battle::BattleAchievementOutcome&) {
  Engine::NotBuilt("BattleAchievementFeedbackPayload::BattleAchievementFeedbackPayload");
}
void BattleAchievementFeedbackPayload::DispatchFeedback(QuibVadovView&) const {
  Engine::NotBuilt("BattleAchievementFeedbackPayload::DispatchFeedback");
}

AmbiancePayload::AmbiancePayload(const Battle::AmbianceOutcome&) {
  Engine::NotBuilt("AmbiancePayload::AmbiancePayload");
}
void AmbiancePayload::DispatchFeedback(QuibVadovView&) const { Engine::NotBuilt("AmbiancePayload::DispatchFeedback"); }

}  // namespace Quib
