#pragma once

#include <map>

#include "source/Game/Services/BaseLoadingStep.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

// Makes the facades of all features once their services are ready. Each adds itself from its own file, with its place
// in the order; one that is already there stays:
//   static const InitializeInventoryFacade::Entry<CrateFacade> _entry(37);  // Entry<Key, Class> where they differ
// Anything else to be done then is a step, which runs after the facades of the same place:
//   static const InitializeInventoryFacade::Step _connect(10, [] { The<TuneUpsFacade>()->Initialize(…); });
class InitializeInventoryFacade : public BaseLoadingStep {
 public:
  struct Step {
    Step(int32_t place, void (*run)()) : Step({place, true}, run) {}

   protected:
    using Place = std::pair<int32_t, bool>;  // false for a facade, true for a step
    Step(Place place, void (*run)()) { Steps().emplace(place, run); }
    friend InitializeInventoryFacade;
  };
  template <class T, std::derived_from<T> Class = T>
  struct Entry : Step {
    explicit Entry(int32_t place) : Step({place, false}, &Make) {}

   private:
    static void Make() {
      auto& locator = Glidan::ServiceFactory::Instance();
      locator.Resolve<ClientServices>()->CheckOrder(typeid(T));
      if (!locator.HasInstance<T>()) locator.RegisterSingleton<T>(MakeWired<Class>());
    }
  };

  // Must be true before the game goes on.
  struct Condition {
    explicit Condition(bool (*holds)()) { Conditions().push_back(holds); }
  };

 protected:
  Engine::Routine StartStep() override;

 private:
  static std::multimap<Step::Place, void (*)()>& Steps();
  static std::vector<bool (*)()>& Conditions();
};

}  // namespace Quib
