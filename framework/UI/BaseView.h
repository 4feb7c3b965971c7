#pragma once

#include "framework/UI/UIManager.h"

namespace Morvent {

// A view with a controller of type TC.
template <class TC>
class BaseView : public AbstractView {
 public:
  void BindManager() override { _controller = UIManager::Instance().Bind<TC>(*this); }
  Engine::Ref<TC> Controller() const { return _controller; }

 protected:
  Engine::Ref<TC> _controller;
};

}  // namespace Morvent
