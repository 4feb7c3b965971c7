/*
 * Wraps the text input of an object for the bindings, and selects it through the current event
 * system, if there is one.
 */
#include "source/Common/Bindings/InputFieldProxy.h"

namespace Quib {

void InputFieldProxy::Select() {
  if (auto system = Engine::EventSystem::Current()) system->Select(_inputField->Owner());
}

std::unique_ptr<IInputFieldProxy> InputFieldProxyFactory::GetInputField(const Engine::SceneObject& object) {
  const auto input = object.Find<Engine::TextInput>();
  return input ? std::make_unique<InputFieldProxy>(*input) : nullptr;
}

}  // namespace Quib
