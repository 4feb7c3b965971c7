#pragma once

#include <string>

#include "source/Common/ViewModels/ViewModel.h"

// Checks that a recycled cell shows nothing of its previous element. Returns the names of the bindings whose values
// differ from those of a new cell: EXPECT_EQ(Leftovers<StoreCardViewModel>(offer, soldOut), "");
template <std::derived_from<Quib::ViewModel> Cell>
std::string Leftovers(const Engine::Any& before, const Engine::Any& now) {
  Cell& used = Engine::SceneObject::Create("used").Add<Cell>();
  Cell& fresh = Engine::SceneObject::Create("fresh").Add<Cell>();
  used.UpdateIfDirty(before);
  for (Cell* cell : {&used, &fresh}) cell->UpdateIfDirty(now);
  std::string names;
  for (const Engine::Field* field : used.GetPropertyBindingFields()) {
    const auto value = [&](Cell& cell) { return cell.GetPropertyBinding(field->Name)->UntypedValue(); };
    if (value(used) != value(fresh)) names += std::string(field->Name) + " ";
  }
  for (Cell* cell : {&used, &fresh}) Engine::Destroy(&cell->Owner());
  return names;
}
