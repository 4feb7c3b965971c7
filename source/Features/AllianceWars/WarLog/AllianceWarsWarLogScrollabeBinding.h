#pragma once

#include "source/Common/Bindings/Lists/FixedScrollScrollableVerticalStrategy.h"
#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogEntryViewModel.h"

namespace Quib {

class AllianceWarsWarLogViewModel;

// A column that tells when the player comes to its end, once each time. News on top don't push away what he reads.
class AllianceWarsPooledScrollableStrategy : public FixedScrollScrollableVerticalStrategy {
 public:
  Engine::Event<> OnScrollEndReached;

 protected:
  void InitializeList(Engine::ValueList items) override;
  bool ShouldCycleItemsDown(Engine::Vector2 position) override;

 private:
  bool _isScrolling = true;  // he hasn't been at its end
};

// The lines of the war's log. At their end the screen loads older ones.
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
