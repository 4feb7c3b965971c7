#pragma once

#include <optional>
#include <string_view>
#include <typeindex>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A function of a view model that a binding calls. Its name is authored.
struct MethodInfoData {
  Engine::Ref<ViewModel> Target;
  const Engine::NamedOperation* MethodInfo = nullptr;

  // Passes `value` if the function takes an argument. Does nothing if the view model is gone.
  void Invoke(const Engine::Any& value = {}) const;

  // Finds a function without a result that takes a TArgument or nothing. For void, it must take nothing.
  template <class TArgument = void>
  static std::optional<MethodInfoData> FindMethodInViewModel(const Engine::Ref<ViewModel>& viewModel,
                                                             std::string_view methodName) {
    return Find(viewModel, methodName, typeid(TArgument));
  }
  template <class TArgument = void>
  static std::optional<MethodInfoData> FindMethodAbove(const Engine::SceneObject& object, std::string_view methodName) {
    for (ViewModel* viewModel : object.FindAllAbove<ViewModel>()) {  // the nearest one that has it
      if (auto found = FindMethodInViewModel<TArgument>(viewModel, methodName)) return found;
    }
    return std::nullopt;
  }

 private:
  static std::optional<MethodInfoData> Find(const Engine::Ref<ViewModel>& viewModel, std::string_view methodName,
                                            std::type_index argument);
};

}  // namespace Quib
