#include "source/Common/Util/EventSystemUtils.h"

#include <algorithm>

#include "engine/assets/Scenes.h"

namespace Quib {

bool EventSystemUtils::IsPointerOverUIObject(Engine::Vector2 screenPosition, bool uiLayerOnly) {
  if (!Engine::EventSystem::Current()) return false;
  const int32_t uiLayer = Engine::Scenes::Layer("UI");
  return std::ranges::any_of(Engine::EventSystem::HitsAt(screenPosition),
                             [&](const Engine::SceneObject* hit) { return !uiLayerOnly || hit->Layer == uiLayer; });
}

}  // namespace Quib
