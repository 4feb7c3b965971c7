#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

// Keeps the music of a boss's battle until the view is ready to play it: The<BossMusicStorage>().
class BossMusicStorage : public Engine::Object {
 public:
  static constexpr const char* BOSS_MUSIC_ASSET_PATH = "Assets/audio/music/battle/music_battle_zaph_bg_loop.wav";
  static constexpr const char* BOSS_MUSIC_IDENTIFIER = "PlayBossMusic";

  void AddBossMusic(const Engine::Ref<Engine::AudioClip>& bossMusic) { _loadedBossMusic = bossMusic; }
  void PlayBossMusicIfApplicable() const;
  void Clear() { _loadedBossMusic = nullptr; }  // call it when the battle is over

 private:
  Engine::Ref<Engine::AudioClip> _loadedBossMusic;
};

}  // namespace Quib
