#pragma once

#include <string>

#include "engine/core/Any.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Decides how a tapped element, such as a character in a list, leads to its own screen.
class IUINavigationStrategy {
 public:
  virtual ~IUINavigationStrategy() = default;
  // previousContext: of the screen that the player comes from, for the way back.
  virtual void OnElementClick(const std::string& uiState, const Engine::Any& context,
                              const Engine::Any& previousContext) = 0;
};

// Closes the popup over the screens and enters the state.
class DefaultNavigationStrategy : public IUINavigationStrategy {
 public:
  void OnElementClick(const std::string& uiState, const Engine::Any& context,
                      const Engine::Any& previousContext) override;
};

// Enters the state and closes the popup; the way back leads to the popup again, over the screen where it was opened.
class ReturnablePopupNavigationStrategy : public IUINavigationStrategy {
 public:
  void OnElementClick(const std::string& uiState, const Engine::Any& context,
                      const Engine::Any& previousContext) override;
};

class UINavigationStrategyFactory : public Morvent::Singleton<UINavigationStrategyFactory> {
 public:
  Quib::DefaultNavigationStrategy DefaultNavigationStrategy;
  Quib::ReturnablePopupNavigationStrategy ReturnablePopupNavigationStrategy;

 private:
  friend Morvent::Singleton<UINavigationStrategyFactory>;
  UINavigationStrategyFactory() = default;
};

}  // namespace Quib
