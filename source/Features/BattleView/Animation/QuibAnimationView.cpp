#include "source/Features/BattleView/Animation/QuibAnimationView.h"

#include "engine/core/Error.h"

namespace Quib {

void QuibAnimationView::PlaySceneMaestroAnimation(const Clips&) {
  Engine::NotBuilt("QuibAnimationView::PlaySceneMaestroAnimation");
}
void QuibAnimationView::PlaySceneObjectAnimation(const AnimationComponent&, const Clips&, bool, bool) {
  Engine::NotBuilt("QuibAnimationView::PlaySceneObjectAnimation");
}
void QuibAnimationView::ForceEndClip() { Engine::NotBuilt("QuibAnimationView::ForceEndClip"); }

}  // namespace Quib
