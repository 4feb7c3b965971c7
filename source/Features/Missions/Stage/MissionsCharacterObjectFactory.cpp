#include "source/Features/Missions/Stage/MissionsCharacterObjectFactory.h"

#include "engine/physics/Physics.h"
#include "source/Common/Sound/QuibSoundDispatcher.h"

namespace Quib {

void MissionsCharacterObjectFactory::ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) {
  auto& instance = *figure.Instance();
  FindWalkSpeed(figure.Id(), [agent = instance.FindAbove<Engine::Walker>()](float speed) {
    if (agent) agent->Speed = speed;
  });
  Engine::Destroy(instance.Find<QuibSoundDispatcher>());  // on this stage steps make no sound
  OverrideAnimations(figure, EAnimationContext::CityBuilderOrShowBiz, std::move(ready));
}

}  // namespace Quib
