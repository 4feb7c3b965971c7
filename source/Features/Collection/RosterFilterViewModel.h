#pragma once

#include "engine/core/Error.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Collection/RosterFilterSets.h"

namespace Quib {

class RosterFilterManager;

// The panel in which the player chooses filters. Categories are told by their place.
class RosterFilterViewModel : public InitializableViewModel {
 public:
  virtual void Setup(RosterFilterManager& /*manager*/) { Engine::NotBuilt("RosterFilterViewModel::Setup"); }
  virtual void PopulateCategory(size_t /*category*/, const std::vector<std::string>& /*values*/) {
    Engine::NotBuilt("RosterFilterViewModel::PopulateCategory");
  }
  virtual void RefreshFiltersList() { Engine::NotBuilt("RosterFilterViewModel::RefreshFiltersList"); }
  virtual void SetCurrentListedFilters(const RosterFilterSets::Selection& /*filters*/) {
    Engine::NotBuilt("RosterFilterViewModel::SetCurrentListedFilters");
  }
  virtual void AddOrRemoveFilter(bool /*add*/, const std::string& /*category*/, const std::string& /*filter*/) {
    Engine::NotBuilt("RosterFilterViewModel::AddOrRemoveFilter");
  }
  virtual void RefreshCurrentListedFilters() { Engine::NotBuilt("RosterFilterViewModel::RefreshCurrentListedFilters"); }
  virtual void CleanFilters() { Engine::NotBuilt("RosterFilterViewModel::CleanFilters"); }
  virtual void CheckNoResults(size_t /*resultsAmount*/) { Engine::NotBuilt("RosterFilterViewModel::CheckNoResults"); }
  virtual void SetNoResults(bool /*value*/) { Engine::NotBuilt("RosterFilterViewModel::SetNoResults"); }
  virtual void UpdateGrayedOutFilters(size_t /*category*/, const std::set<std::string>& /*grayedOut*/) {
    Engine::NotBuilt("RosterFilterViewModel::UpdateGrayedOutFilters");
  }
  virtual void UncheckAllFilters() { Engine::NotBuilt("RosterFilterViewModel::UncheckAllFilters"); }
  virtual void RefreshButtonLabel() { Engine::NotBuilt("RosterFilterViewModel::RefreshButtonLabel"); }

 private:
  DESCRIBED(RosterFilterViewModel)
};

}  // namespace Quib
