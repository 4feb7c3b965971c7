#include "source/Common/Components/DisableLoadingWheel.h"

#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(DisableLoadingWheel, Engine::Component);

void DisableLoadingWheel::HandleSceneStart() {
  if (auto parent = Owner().Parent()) _graphic = parent->Find<Engine::Graphic>();
}

void DisableLoadingWheel::HandleEnable() { _start = Engine::Time::UnscaledNow(); }

void DisableLoadingWheel::HandleFrame() {
  constexpr double maxSeconds = 10;  // by then, a missing picture was requested several times
  if (Engine::Time::UnscaledNow() - _start > maxSeconds) return Owner().SetActive(false);
  if (!_graphic || !_graphic->IsEnabled() || _graphic->Color.A <= 0) return;  // may still hold its last picture
  const auto texture = _graphic->MainTexture();
  if (texture && texture != Engine::Ref(Engine::Texture::White())) Owner().SetActive(false);
}

}  // namespace Quib
