#include "source/Common/Components/ScreenPartComponents.h"

#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Tutorial/TutorialFacade.h"

namespace Quib {

DESCRIBE(KeepAnimatorControllerStates, Engine::Component);
DESCRIBE(ManualLayoutRebuildComponent, Engine::Component);
DESCRIBE(DisableMaterialZTest, Engine::Component, _componentType, _enableWhenTutorial);

void KeepAnimatorControllerStates::HandleCreation() {
  if (auto animator = Owner().Find<Engine::Animator>()) animator->KeepsStateWhileInactive = true;
}

void ManualLayoutRebuildComponent::HandleEnable() {
  auto rect = Owner().Find<Engine::UiRect>();
  if (!rect) return;
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind(this, [rect] { Engine::MarkLayout(*rect); }), this);
}

void DisableMaterialZTest::HandleSceneStart() {
  if (!_enableWhenTutorial && !Glidan::ServiceFactory::Instance().Resolve<TutorialFacade>()->IsTutorialCompleted())
    return;
  if (auto material = OwnMaterial()) material->Set("_ZTestMode", 0);
}

// Other users of the same material keep theirs.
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
  if (!graphic) return nullptr;
  graphic->Material =
      graphic->Material ? Engine::CopyAsset(graphic->Material) : Engine::CreateAsset<Engine::Material>();
  return graphic->Material;
}

}  // namespace Quib
