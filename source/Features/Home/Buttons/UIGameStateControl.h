#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// Opens the first screen of each game state, and plays its music.
class UIGameStateControl : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  Engine::Routine OpenFirstScreen();
  void HandleGameState(GameState oldState, GameState newState);
  void HandleUIState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void FadeMusic(float musicVolume, float ambienceVolume) const;

  float _fadeTime = 1;  // seconds
  // Decibels; music and ambience: on the home screen.
  float _sfxVolume = 0, _cityBuilderMusicVolume = 0, _cityBuilderAmbienceVolume = 0;
  DESCRIBED(UIGameStateControl)
};

}  // namespace Quib
