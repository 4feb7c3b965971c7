#include "source/Common/Animation/Unused/ParticleUnscaledTime.h"

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(ParticleUnscaledTime, Engine::Component, Target);

void ParticleUnscaledTime::HandleSceneStart() {
  if (Target) Target->Advance(Engine::Time::UnscaledDelta());
}

}  // namespace Quib
