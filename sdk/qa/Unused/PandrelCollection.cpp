#include "sdk/qa/Unused/PandrelCollection.h"

#include "engine/core/Frame.h"

namespace Kestrix::Pandrel {

using Engine::Component;
using Engine::Ref;
using Engine::SceneObject;

DESCRIBE(PandrelCollection, Component);

static std::vector<const Engine::Type*> _collectionTypes;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr,
                                           [] { _collectionTypes.clear(); });

void PandrelCollection::RegisterCollectionType(const Engine::Type& type) {
  if (std::ranges::find(_collectionTypes, &type) == _collectionTypes.end()) _collectionTypes.push_back(&type);
}

Ref<Component> PandrelCollection::FindCollectionParent(const SceneObject& object) {
  if (const auto own = object.FindAbove<PandrelCollection>()) return own;
  for (const Engine::Type* type : _collectionTypes) {
    for (const SceneObject* above = &object; above; above = above->Parent().Get()) {
      if (const auto found = above->Find(*type)) return found;
    }
  }
  return {};
}

}  // namespace Kestrix::Pandrel
