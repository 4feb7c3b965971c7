#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"

#include "engine/ui/Layout.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Hud/CharacterBuffStackSetup.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"

namespace Quib {

DESCRIBE(CharacterStatusBarViewModel, ViewModel, IsEnemy, IsVisible, ArchetypeElementTag, HealthColor, HealthFill,
         HealthText, SpeedPing, SpeedScale, TutorialMarkerName, BuffsData, SideBuffsData, EnableBar, DisableBar,
         OnHoldTopStatusBar, OnHoldSideStatusBar, OnReleaseStatusBar, BuffTooltipPivot, UseBuffTooltipFix,
         _ignoredStatusEffects, _hpLerpSpeed);

// ---- The fighter

// Returns an empty tag in battles that hide archetypes.
static std::string FindArchetypeTag(const std::string& characterId) {
  const auto root = MaestroSceneObject::Instance();
  const auto data = VadovDataProviderFactory::GetFactory();
  if ((root && root->Stage && root->Stage->HidesArchetypes()) || !data) return "";
  const auto character = data->GetCharacterDataProvider()->GetCharacterData(characterId);
  return character ? CharacterUtils::GetCharacterArchetypeTag(character->CombatTags) : "";
}

void CharacterStatusBarViewModel::Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient) {
  ClearStatusBar();
  _characterId = fighter.CharacterId;
  _hpGradient = hpGradient;
  TutorialMarkerName = fighter.TutorialMarkerPrefix;
  IsEnemy = fighter.Team == Battle::EVadovTeam::Team2;
  if (UseBuffTooltipFix && BuffTooltipPivot) FixBuffTooltipPivot();
  ArchetypeElementTag = FindArchetypeTag(_characterId);
}

void CharacterStatusBarViewModel::ClearStatusBar() {
  ArchetypeElementTag = "";
  BuffsData = SideBuffsData = {};
}

// ---- Buffs

void CharacterStatusBarViewModel::ChangeBuff(PropertyBinding<BuffList>& row, const BuffData& buff, int32_t change) {
  const bool isIgnored = std::ranges::find(_ignoredStatusEffects, buff.StatusEffectType) != _ignoredStatusEffects.end();
  if (buff.Kind == EBuffKind::StatusEffect && isIgnored) return;
  BuffList& buffs = row.Edit();
  auto found = std::ranges::find_if(buffs, [&](const auto& other) { return other->IsSame(buff); });
  if (found == buffs.end()) {
    if (change <= 0) return;
    const int32_t priority = CharacterBuffStackSetup::GetPriority(buff);
    const auto next = std::ranges::find_if(
        buffs, [priority](const auto& other) { return CharacterBuffStackSetup::GetPriority(*other) < priority; });
    found = buffs.insert(next, std::make_shared<BuffData>(buff));
  }
  (change > 0 ? (*found)->NewCount : (*found)->OldCount) += change;
  if ((*found)->Count() < 1) buffs.erase(found);
  row.ForceBindingNotification();
}

void CharacterStatusBarViewModel::PingStatusEffect(Battle::EStatusEffectType type) {
  for (const auto& buff : BuffsData.Value()) {
    if (buff->Kind == EBuffKind::StatusEffect && buff->StatusEffectType == type) buff->IsPinged = true;
  }
  BuffsData.ForceBindingNotification();
}

// On an enemy's bar the pivot lies on the other side, and its rows of icons begin at the right.
void CharacterStatusBarViewModel::FixBuffTooltipPivot() {
  Engine::UiRect& rect = *BuffTooltipPivot;
  const float left = rect.Owner().LocalPosition().X + rect.Local().X;
  rect.Pivot.X = IsEnemy ? 1 : 0;
  const Engine::Vector3 position = rect.Owner().LocalPosition();
  rect.Owner().SetLocalPosition({IsEnemy ? -left : left, position.Y, position.Z});
  for (auto* icons : rect.Owner().FindAllBelow<Engine::GridGroup>(true)) {
    icons->StartCorner = IsEnemy ? "LowerRight" : "LowerLeft";
  }
}

void CharacterStatusBarViewModel::ShowTooltip(const BuffList& buffs) {
  if (buffs.empty()) return;
  Engine::SceneObject& target = BuffTooltipPivot ? BuffTooltipPivot->Owner() : Owner();
  Morvent::MessageRouter::RaiseMessage(ShowStatsTooltipMessage{_characterId, target, buffs});
}

void CharacterStatusBarViewModel::OnReleaseStatusBar() {
  Morvent::MessageRouter::RaiseMessage(ClearStatsToolTipMessage());
}

// ---- Health

void CharacterStatusBarViewModel::UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast) {
  static constexpr float minimum = 0.075f;
  TargetHpValue = current;
  MaxHp = max;
  StopRoutine(_hpAnimation);
  if (!instant) {
    if (Owner().IsActive()) _hpAnimation = StartRoutine(AnimateHp());
  } else if (hasLeast && current > 0 && float(current) < minimum * float(max)) {
    SetHealthBarValue(minimum, _hpGradient.At(minimum), current);
  } else {
    ShowHealth(current);
  }
}

// The bar moves fast at first: each step closes a growing part of the gap that is left.
Engine::Routine CharacterStatusBarViewModel::AnimateHp() {
  const float speed = HpLerpSpeed(std::abs(TargetHpValue - CurrentShownHpValue));
  for (float progress = 0; CurrentShownHpValue != TargetHpValue; co_await Engine::NextFrame()) {
    progress = std::min(progress + speed * Engine::Time::Delta(), 1.f);
    ShowHealth(std::lerp(double(CurrentShownHpValue), TargetHpValue, progress));
  }
}

void CharacterStatusBarViewModel::ShowHealth(double health) {
  const float fill = MaxHp > 0 ? float(health / MaxHp) : 0;
  SetHealthBarValue(fill, _hpGradient.At(fill), int32_t(health));
}

void CharacterStatusBarViewModel::SetHealthBarValue(float fill, Engine::Color color, int32_t health) {
  CurrentShownHpValue = health;
  HealthFill = fill;
  HealthColor = color;
  HealthText = std::to_string(health);
}

// ---- The action timer

void CharacterStatusBarViewModel::UpdateSpeedValue(float from, float to, float seconds) {
  _currentSpeed = from;
  UpdateSpeedValue(to, seconds);
}

void CharacterStatusBarViewModel::UpdateSpeedValue(float to, float seconds) {
  StopRoutine(_speedAnimation);
  _targetSpeed = to;
  if (seconds <= 0) return SetSpeedBarValue(to);
  if (Owner().IsActive()) _speedAnimation = StartRoutine(AnimateSpeed(std::abs(to - _currentSpeed) / seconds));
}

Engine::Routine CharacterStatusBarViewModel::AnimateSpeed(float speed) {
  const auto hasArrived = [this] { return std::abs(_targetSpeed - _currentSpeed) < 1e-4f; };
  for (float progress = 0; !hasArrived(); co_await Engine::NextFrame()) {
    progress = std::min(progress + speed * Engine::Time::Delta(), 1.f);
    SetSpeedBarValue(std::lerp(_currentSpeed, _targetSpeed, progress));
  }
  SetSpeedBarValue(_targetSpeed);
}

void CharacterStatusBarViewModel::SetSpeedBarValue(float value) {
  _currentSpeed = value;
  SpeedScale = Engine::Vector3{std::max(value, 0.01f), 1, 1};
}

void CharacterStatusBarViewModel::PingActionTimerBar() {
  SpeedPing = false;
  SpeedPing = true;
}

}  // namespace Quib
