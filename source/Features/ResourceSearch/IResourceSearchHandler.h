#pragma once

#include "engine/core/Callback.h"
#include "source/Features/ResourceSearch/ItemSource.h"

namespace Quib {

// A search that may still be under way.
class IResourceSearchHandler {
 public:
  using Finished = Engine::Callback<void(const std::shared_ptr<IResourceSearchHandler>&)>;

  virtual ~IResourceSearchHandler() = default;
  virtual bool IsSearchFinished() const = 0;
  virtual const std::vector<ItemSource>& ItemSources() const = 0;
  virtual void CancelSearch() = 0;  // no callback is called any more
};

}  // namespace Quib
