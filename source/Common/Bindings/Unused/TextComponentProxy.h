/*
 * Lets a caller read and change a text through an interface that doesn't name the label type. The
 * factory makes the proxy, which keeps no state but its reference to the label: each getter reads
 * the label's present value, and each setter writes straight to it.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Graphic.h"

namespace Quib {

// A text on a scene object, whatever shows it.
class ITextComponentProxy {
 public:
  // The factory hands out the proxy as a pointer to this interface, so deleting it needs a virtual
  // destructor.
  virtual ~ITextComponentProxy() = default;
  virtual std::string Text() const = 0;
  virtual void SetText(std::string text) = 0;
  // As an Any, the font's type stays out of the interface; the font can be read but not set here.
  virtual Engine::Any Font() const = 0;
  virtual Engine::Ref<Engine::Material> Material() const = 0;
  virtual void SetMaterial(Engine::Ref<Engine::Material> material) = 0;
  virtual Engine::Color Color() const = 0;
  virtual void SetColor(Engine::Color color) = 0;
  virtual bool IsEnabled() const = 0;
  virtual void SetEnabled(bool isEnabled) = 0;
};

// An Engine::Label shows plain and rich texts alike, so both kinds have the same proxy.
class TextComponentProxy : public ITextComponentProxy {
 public:
  // Taking a reference means that a proxy is always made for a label; the methods below use it
  // without a null check.
  explicit TextComponentProxy(Engine::Label& text) : _text(text) {}
  std::string Text() const override { return _text->Text; }
  void SetText(std::string text) override { _text->Text = std::move(text); }
  Engine::Any Font() const override { return _text->Font; }
  Engine::Ref<Engine::Material> Material() const override { return _text->Material; }
  void SetMaterial(Engine::Ref<Engine::Material> material) override { _text->Material = material; }
  Engine::Color Color() const override { return _text->Color; }
  void SetColor(Engine::Color color) override { _text->Color = color; }
  bool IsEnabled() const override { return _text->IsEnabled(); }
  void SetEnabled(bool isEnabled) override { _text->SetEnabled(isEnabled); }

 private:
  Engine::Ref<Engine::Label> _text;
};
using TMPTextComponentProxy = TextComponentProxy;

struct TextComponentProxyFactory {
  static std::unique_ptr<ITextComponentProxy> GetTextComponent(const Engine::SceneObject& object);  // null: has none
};

}  // namespace Quib
