#include "source/Features/Missions/Stage/PlayRandomAnimation.h"

#include "engine/animation/Clip.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PlayRandomAnimation, Engine::Component, intervalMin, intervalMax, PlayRandomClip);

void PlayRandomAnimation::HandleFrame() {
  if (Engine::Time::Now() <= _nextPlayTime) return;
  const auto mission = The<MissionsFacade>()->GetIdleMission();
  if (mission && mission->HasCharacterSelected()) PlayRandomClip();
}

void PlayRandomAnimation::PlayRandomClip() {
  _nextPlayTime = Engine::Time::Now() + Engine::Random::Range(intervalMin, intervalMax);
  auto player = Owner().Find<Engine::ClipPlayer>();
  if (!player || player->Clips.empty()) return;
  player->Clip = player->Clips[size_t(Engine::Random::Range(0, int32_t(player->Clips.size())))];
  player->Play();
}

}  // namespace Quib
