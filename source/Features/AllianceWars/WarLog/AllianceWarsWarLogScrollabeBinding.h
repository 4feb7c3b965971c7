#pragma once

#include "source/Common/Bindings/Lists/FixedScrollScrollableVerticalStrategy.h"
#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogEntryViewModel.h"

namespace Quib {

class AllianceWarsWarLogViewModel;

// A column that reports, once each time, that the player has scrolled to its end. New lines on top don't move what the
// player reads.
class AllianceWarsPooledScrollableStrategy : public FixedScrollScrollableVerticalStrategy {
 public:
  Engine::Event<> OnScrollEndReached;

 protected:
  void InitializeList(Engine::ValueList items) override;
  bool ShouldCycleItemsDown(Engine::Vector2 position) override;

 private:
  bool _isScrolling = true;  // the end isn't reached yet
};

// The lines of the war's log. When the player reaches their end, the screen loads older ones.
class AllianceWarsWarLogScrollabeBinding
    : public PooledScrollableBinding<AllianceWarsWarLogEntryViewModel, std::shared_ptr<AllianceWarsWarLogEntry>> {
 public:
  Engine::Ref<AllianceWarsWarLogViewModel> WarLogViewModel;

 protected:
  Engine::Owned<BasePooledScrollableBindingStrategy> InstantiateStrategy() override;

 private:
  void ScrollEndReached();
  DESCRIBED(AllianceWarsWarLogScrollabeBinding)
};

}  // namespace Quib
