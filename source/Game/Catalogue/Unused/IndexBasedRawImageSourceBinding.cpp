#include "source/Game/Catalogue/Unused/IndexBasedRawImageSourceBinding.h"

#include "engine/ui/Graphic.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"

namespace Quib {

DESCRIBE(IndexBasedRawImageSourceBinding, Binding, _sources);

// ---- Sprites

template <class T>
static Engine::Ref<T> At(const std::vector<Engine::Ref<T>>& sources, const Engine::Any& place) {
  const int64_t index = place.ToInt(-1);
  return index >= 0 && size_t(index) < sources.size() ? sources[size_t(index)] : nullptr;
}

void IndexBasedRawImageSourceBinding::HandleCreation() {
  Binding::HandleCreation();
  _texture = Owner().Find<Engine::RawImage>();
}
void IndexBasedRawImageSourceBinding::SetValue(const Engine::Any& value) {
  const auto chosen = At(_sources, value);
  if (_texture && chosen) _texture->Texture = chosen;
}

}  // namespace Quib
