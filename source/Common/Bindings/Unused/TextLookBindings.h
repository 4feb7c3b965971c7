#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Font;
struct Label;
struct Material;
}  // namespace Engine

namespace Quib {

// The colour of a text. Another kind of value is an error.
class TextColorBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Label> _text;  // null: the one on its object
  DESCRIBED(TextColorBinding)
};

// A colour that the font's shader is given, for this text alone.
class TextMaterialColorBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Label> _text;  // null: the one on its object
  std::string _shaderParameter = "_Color";
  DESCRIBED(TextMaterialColorBinding)
};

// One of several styles of a font, or what stands for it in the player's language.
class IndexBasedFontMaterialBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Label> _tmProUGUI;  // null: the one on its object
  std::vector<Engine::Ref<Engine::Material>> _materials;
  Engine::Ref<Engine::Font> _originalFont;
  DESCRIBED(IndexBasedFontMaterialBinding)
};

}  // namespace Quib
