#include "source/Common/Animation/Play.h"

namespace Quib {

Engine::Routine Play(Engine::Ref<Engine::Animator> animator, Engine::NameId trigger, std::string state) {
  constexpr int32_t mostFramesUntilItBegins = 3;
  if (!animator || !animator->IsActiveAndEnabled()) co_return;
  animator->SetTrigger(trigger);
  bool hasBegun = false;
  int32_t frames = 0;
  co_await Engine::Until([&] {
    if (!animator || !animator->IsActiveAndEnabled()) return true;
    const Engine::StateInfo now = animator->State();
    if (!now.IsNamed(state)) return hasBegun || ++frames > mostFramesUntilItBegins;
    hasBegun = true;
    return now.NormalizedTime >= 1;
  });
}

}  // namespace Quib
