/*
 * Gives a graphic one of two authored alphas, depending on a bound flag.
 */
#include "source/Common/Bindings/Unused/CanvasRendererAlphaBinding.h"

#include "engine/ui/Graphic.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(CanvasRendererAlphaBinding, Binding, _canvasRenderer, _inverse, _inactiveAlpha, _activeAlpha);

void CanvasRendererAlphaBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  // The graphic is not looked up on the object, so it has to be assigned; without it values are
  // ignored.
  if (!_canvasRenderer) QuibDebug::LogErrorFormat("{0} has no graphic to fade", Owner().Name);
}

void CanvasRendererAlphaBinding::SetValue(const Engine::Any& value) {
  if (_canvasRenderer) _canvasRenderer->Alpha = value.ToBool() != _inverse ? _activeAlpha : _inactiveAlpha;
}

}  // namespace Quib
