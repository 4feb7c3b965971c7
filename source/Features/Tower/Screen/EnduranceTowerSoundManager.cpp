#include "source/Features/Tower/Screen/EnduranceTowerSoundManager.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Scenes/SoundManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerSoundManager, Engine::Component, _musicAssetPath, _soundManager);

using Morvent::UIManager;

void EnduranceTowerSoundManager::HandleSceneStart() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&EnduranceTowerSoundManager::HandleUIState>(this));
}
void EnduranceTowerSoundManager::HandleDestruction() { AssetHandleHelper::Clear(_music); }

void EnduranceTowerSoundManager::HandleUIState(const std::string&, const std::string& next, int32_t layer,
                                               const Engine::Any&) {
  if (layer == 0 && next != UIStateConstants::VADOV) CheckMusic();
}

static bool IsInTower() {
  const auto states = UIManager::Instance().CurrentStates();
  auto shows = [&](std::string_view state) { return std::ranges::find(states, state) != states.end(); };
  if (shows(UIStateConstants::ENDURANCE_TOWER)) return true;
  auto teams = The<TeamSelectionFacade>();
  return teams && shows(TeamsStates::SET_ATTACKERS) &&
         teams->CurrentTeamSelectionKind() == ETeamSelectionKind::EnduranceTower;
}

void EnduranceTowerSoundManager::CheckMusic() {
  const bool isInTower = IsInTower();
  if (isInTower == _isPlaying || !_soundManager) return;
  if (!isInTower) {
    _isPlaying = false;
    _soundManager->PlayDefaultBgm();
  } else if (!_music) {
    _music = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        _musicAssetPath, Engine::Bind<&EnduranceTowerSoundManager::ApplyMusic>(this));
  } else if (auto clip = _music->Asset().As<Engine::AudioClip>()) {
    _isPlaying = true;
    _soundManager->PlayBgm(clip);
  }
}

// The music may be loaded long after the player has entered the tower, or has left it.
void EnduranceTowerSoundManager::ApplyMusic(const AssetHandleRef& handle) {
  if (!handle->Asset()) return AssetHandleHelper::Clear(_music);  // loaded again the next time
  CheckMusic();
}

}  // namespace Quib
