#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Contains the record that several view models of one widget show, each a part of it. T is a pointer to the record, or
// any other type that can be empty. A derived class decides which values are valid records, and describes HasData.
template <class T>
class EntityViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> HasData;
  Engine::Event<const T&> OnSetData;

  const T& Data() const { return _data; }
  virtual bool TryToGetData(const Engine::Any& data, T& result) = 0;

  // None clears the record; any other value that isn't a record is ignored.
  void SetData(const Engine::Any& data) override {
    InitializableViewModel::SetData(data);
    T result{};
    if (!TryToGetData(data, result) && !data.IsNone()) return;
    _data = std::move(result);
    HasData = bool(_data);
    OnSetData.Raise(_data);
  }

 private:
  T _data{};
};

// Shows a part of an entity's record. A derived class describes _entityViewModel.
template <class TEntityType, class TEntityViewModel>
class ComponentViewModel : public InitializableViewModel {
 public:
  virtual void HandleSetData(const TEntityType& data) = 0;

  void HandleCreation() override {
    InitializableViewModel::HandleCreation();
    CheckInitialized();
    if (!_entityViewModel) _entityViewModel = Owner().template Find<TEntityViewModel>();
    _entityViewModel->OnSetData.Add(Engine::Bind<&ComponentViewModel::HandleSetData>(this));
    HandleSetData(_data());
  }

 protected:
  const TEntityType& _data() const { return _entityViewModel->Data(); }

  Engine::Ref<TEntityViewModel> _entityViewModel;  // null: the one on its object
};

}  // namespace Quib
