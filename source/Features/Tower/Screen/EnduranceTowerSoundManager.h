#pragma once

#include <string>

#include "engine/audio/Audio.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

class SoundManager;

// Plays the music of the tower, on its own screens and while the player chooses a team for it.
class EnduranceTowerSoundManager : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  void HandleUIState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void CheckMusic();
  void ApplyMusic(const AssetHandleRef& handle);

  std::string _musicAssetPath = "Assets/audio/music/city/music_endurance_tower_bg_loop.wav";
  Engine::Ref<SoundManager> _soundManager;
  AssetHandleRef _music;
  bool _isPlaying = false;
  DESCRIBED(EnduranceTowerSoundManager)
};

}  // namespace Quib
