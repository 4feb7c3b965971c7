#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"

namespace Quib {

DESCRIBE(CharacterStatusBarViewModel, ViewModel, IsEnemy, IsVisible, ArchetypeElementTag, HealthColor, HealthFill,
         HealthText, SpeedPing, SpeedScale, TutorialMarkerName, EnableBar, DisableBar, _hpLerpSpeed);

// ---- Whose it is

// In the arena nobody is told what his rival's team is good for.
static std::string FindArchetypeTag(const std::string& characterId) {
  const auto arena = Glidan::ServiceFactory::Instance().Resolve<ArenaBattleModeFacade>(true);
  const auto data = VadovDataProviderFactory::GetFactory();
  if ((arena && arena->IsArenaBattleInProgress()) || !data) return "";
  const auto character = data->GetCharacterDataProvider()->GetCharacterData(characterId);
  return character ? CharacterUtils::GetCharacterArchetypeTag(character->CombatTags) : "";
}

void CharacterStatusBarViewModel::Setup(const AddStatusBarMessage& fighter, const Engine::Gradient& hpGradient) {
  ClearStatusBar();
  _characterId = fighter.CharacterId;
  _hpGradient = hpGradient;
  TutorialMarkerName = fighter.TutorialMarkerPrefix;
  IsEnemy = fighter.Team == Battle::EVadovTeam::Team2;
  ArchetypeElementTag = FindArchetypeTag(_characterId);
}

void CharacterStatusBarViewModel::ClearStatusBar() { ArchetypeElementTag = ""; }

// ---- Health

void CharacterStatusBarViewModel::UpdateHealthValue(int32_t current, int32_t max, bool instant, bool hasLeast) {
  static constexpr float least = 0.075f;
  TargetHpValue = current;
  MaxHp = max;
  StopRoutine(_hpAnimation);
  if (!instant) {
    if (Owner().IsActive()) _hpAnimation = StartRoutine(AnimateHp());
  } else if (hasLeast && current > 0 && float(current) < least * float(max)) {
    SetHealthBarValue(least, _hpGradient.At(least), current);
  } else {
    ShowHealth(float(current));
  }
}

// The bar hurries at first: each step closes a growing part of the gap that is left.
Engine::Routine CharacterStatusBarViewModel::AnimateHp() {
  const float speed = HpLerpSpeed(std::abs(TargetHpValue - CurrentShownHpValue));
  for (float progress = 0; CurrentShownHpValue != TargetHpValue; co_await Engine::NextFrame()) {
    progress = std::min(progress + speed * Engine::Time::Delta(), 1.f);
    ShowHealth(std::lerp(float(CurrentShownHpValue), float(TargetHpValue), progress));
  }
}

void CharacterStatusBarViewModel::ShowHealth(float health) {
  const float fill = MaxHp > 0 ? health / float(MaxHp) : 0;
  SetHealthBarValue(fill, _hpGradient.At(fill), int32_t(health));
}

void CharacterStatusBarViewModel::SetHealthBarValue(float fill, Engine::Color color, int32_t health) {
  CurrentShownHpValue = health;
  HealthFill = fill;
  HealthColor = color;
  HealthText = std::to_string(health);
}

// ---- The way to the next turn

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
