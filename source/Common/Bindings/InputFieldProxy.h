#pragma once

#include <memory>
#include <string>

#include "engine/ui/Controls.h"

namespace Quib {

// A text input, whichever control it is.
class IInputFieldProxy {
 public:
  // Gets the text so far, the position, and the character that was typed there. Returns the character to insert, or 0
  // to reject it.
  using ValidationHook = Engine::Callback<char32_t(const std::string&, int32_t, char32_t)>;

  virtual ~IInputFieldProxy() = default;
  virtual bool Exists() const = 0;  // if false, nothing else may be called
  virtual int32_t CharacterLimit() const = 0;
  virtual void SetCharacterLimit(int32_t limit) = 0;
  virtual Engine::Event<const std::string&>& OnValueChanged() = 0;
  virtual Engine::Event<const std::string&>& OnEndEdit() = 0;
  virtual std::string Text() const = 0;
  virtual void SetText(std::string text) = 0;
  virtual void AddValidation(ValidationHook hook) = 0;
  virtual void RemoveValidation(const ValidationHook& hook) = 0;
  virtual void Select() = 0;
  virtual void Activate() = 0;
};

// An Engine::TextInput takes plain and rich texts alike, so both kinds have the same proxy.
class InputFieldProxy : public IInputFieldProxy {
 public:
  explicit InputFieldProxy(Engine::TextInput& inputField) : _inputField(inputField) {}
  bool Exists() const override { return bool(_inputField); }
  int32_t CharacterLimit() const override { return _inputField->CharacterLimit; }
  void SetCharacterLimit(int32_t limit) override { _inputField->CharacterLimit = limit; }
  Engine::Event<const std::string&>& OnValueChanged() override { return _inputField->Changed; }
  Engine::Event<const std::string&>& OnEndEdit() override { return _inputField->Ended; }
  std::string Text() const override { return _inputField->Text(); }
  void SetText(std::string text) override { _inputField->SetText(std::move(text)); }
  void AddValidation(ValidationHook hook) override { _inputField->Validators.push_back(std::move(hook)); }
  void RemoveValidation(const ValidationHook& hook) override { std::erase(_inputField->Validators, hook); }
  void Select() override;
  void Activate() override { _inputField->Activate(); }

 private:
  Engine::Ref<Engine::TextInput> _inputField;
};
using TmpInputFieldProxy = InputFieldProxy;

struct InputFieldProxyFactory {
  static std::unique_ptr<IInputFieldProxy> GetInputField(const Engine::SceneObject& object);  // null: has none
};

}  // namespace Quib
