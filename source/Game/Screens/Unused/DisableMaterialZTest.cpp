/*
 * Finds a material on its object when the scene starts, through the kind of component chosen in
 * _componentType, and sets one depth test property on it.
 */
#include "source/Game/Screens/Unused/DisableMaterialZTest.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(DisableMaterialZTest, Engine::Component, _componentType, _enableWhenTutorial);

void DisableMaterialZTest::HandleSceneStart() {
  // With _enableWhenTutorial the tutorial doesn't matter. Otherwise a scene that starts before it
  // is completed leaves the material alone, as this runs just once, at the start.
  if (!_enableWhenTutorial && !TutorialStatus::IsCompleted()) return;
  if (auto material = OwnMaterial()) material->Set("_ZTestMode", 0);
}

// A copy of the material, so that its other users don't change.
Engine::Ref<Engine::Material> DisableMaterialZTest::OwnMaterial() const {
  if (_componentType == EComponentType::MeshRenderer) {
    auto renderer = Owner().Find<Engine::Renderer>();
    return renderer && !renderer->Materials().empty() ? renderer->Materials().front() : nullptr;
  }
  if (_componentType == EComponentType::Text) {
    auto text = Owner().Find<Engine::Label>();
    return text ? text->OwnFontMaterial() : nullptr;
  }
  auto graphic = Owner().Find<Engine::Graphic>();
  return graphic ? graphic->OwnMaterial() : nullptr;
}

}  // namespace Quib
