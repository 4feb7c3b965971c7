#include "engine/assets/DataAsset.h"

#include "engine/assets/Store.h"
#include "engine/core/Frame.h"

namespace Engine {

DESCRIBE(DataAsset, Object, Name);
DESCRIBE(TextAsset, DataAsset);

Object* DataAsset::Part(std::string_view, const std::type_index&) { return nullptr; }

std::string TextAsset::Text() const {
  std::string_view text(reinterpret_cast<const char*>(Data.data()), Data.size());
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  return std::string(text);
}

namespace {
std::vector<Owned<Object>> _adopted;
const ApplicationPart _part(ApplicationPart::Phase::Assets, nullptr, [] { _adopted.clear(); });

struct NoTree : CopyMap {
  Object* Counterpart(Object*) const override { return nullptr; }
};
}  // namespace

Object& AdoptAsset(Owned<Object> asset) {
  _adopted.push_back(std::move(asset));
  return *_adopted.back();
}

Owned<DataAsset> CopyOfAsset(DataAsset& original) {
  const Type& type = original.GetType();
  Owned<DataAsset> copy(static_cast<DataAsset*>(type.Make().release()));
  copy->Path = original.Path;
  for (const Field* field : type.Fields()) {
    field->Copy(static_cast<Object*>(&original), static_cast<Object*>(copy.get()), NoTree());
  }
  if (auto* text = dynamic_cast<TextAsset*>(copy.get())) text->Data = static_cast<TextAsset&>(original).Data;
  type.CallHandleLoaded(static_cast<Object*>(copy.get()));
  return copy;
}

void ReleaseUnusedAdopted() {
  std::erase_if(_adopted, [](const Owned<Object>& asset) {
    // a template is kept: others may hold only one of its components, which its own reference count doesn't show
    bool isTemplate = !dynamic_cast<DataAsset*>(asset.get());
    return !asset->GetLife()->IsAlive() || (!isTemplate && asset->GetLife().use_count() == 1);
  });
}

}  // namespace Engine
