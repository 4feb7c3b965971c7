/*
 * Wraps the label found on an object in a new proxy that the caller owns.
 */
#include "source/Common/Bindings/Unused/TextComponentProxy.h"

namespace Quib {

std::unique_ptr<ITextComponentProxy> TextComponentProxyFactory::GetTextComponent(const Engine::SceneObject& object) {
  const auto text = object.Find<Engine::Label>();
  return text ? std::make_unique<TextComponentProxy>(*text) : nullptr;
}

}  // namespace Quib
