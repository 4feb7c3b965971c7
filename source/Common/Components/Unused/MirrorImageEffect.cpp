/*
 * Makes a material at creation around a shader looked up by name, ready for Material() to hand
 * out.
 */
#include "source/Common/Components/Unused/MirrorImageEffect.h"

namespace Quib {

DESCRIBE(MirrorImageEffect, Engine::Component);

void MirrorImageEffect::HandleCreation() {
  _material = Engine::CreateAsset<Engine::Material>();
  _material->Shader = Engine::Shader::Find("Hidden/MirrorImageEffect");
}

}  // namespace Quib
