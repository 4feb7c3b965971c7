#pragma once

#include "engine/core/Object.h"

namespace Quib {

class GIRecipe;
enum class EStoreElement : int32_t;

// Leads a player who lacks something to the store and back.
class StoreLinkFacade : public Engine::Object {
 public:
  virtual bool IsRunning() const;
  virtual void CancelSession();
  virtual bool NeedLinkToStore(const GIRecipe& recipe) const;  // he lacks something that can be bought
  virtual void LinkToStore(const GIRecipe& recipe);
  virtual void LinkToStore(EStoreElement sessionType, int32_t neededAmount);
};

}  // namespace Quib
