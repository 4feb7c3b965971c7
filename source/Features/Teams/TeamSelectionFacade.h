#pragma once

#include "engine/core/Error.h"
#include "source/Features/Teams/ITeamSelectionStrategy.h"

namespace Quib {

class GICharacterAttributeData;
struct TeamSelectionContext;

// The team that the player is choosing, whatever it is for.
class TeamSelectionFacade : public Engine::Object {
 public:
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;

  virtual std::shared_ptr<TeamSelectionContext> CurrentContext() const {
    Engine::NotBuilt("TeamSelectionFacade::CurrentContext");
  }
  virtual void SetupContext(std::shared_ptr<TeamSelectionContext> /*context*/) {
    Engine::NotBuilt("TeamSelectionFacade::SetupContext");
  }
  virtual ITeamSelectionStrategy& CurrentStrategy() const { Engine::NotBuilt("TeamSelectionFacade::CurrentStrategy"); }
  virtual void Sort(Strengths& /*characters*/) const { Engine::NotBuilt("TeamSelectionFacade::Sort"); }

 protected:
  TeamSelectionFacade() = default;
};

}  // namespace Quib
