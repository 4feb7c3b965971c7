#pragma once

#include <map>

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

struct PlayMaterialEventArgs;

// How effects change the look of one fighter: tinted, frozen, half hidden. Each lasts as long as something holds it, and
// the topmost one shows. A colour with an alpha below 1 makes him transparent, any other one tints him.
class MaterialSwapManager : public Engine::Object {
 public:
  explicit MaterialSwapManager(Engine::SceneObject& fighter);

  void UpdatePersistentEffect(const PlayMaterialEventArgs& e);
  void UpdatePersistentEffectCount(const std::string& effectName, int32_t changeCount,
                                   float transitionDuration);  // unseen
  void BlinkColorOnce(const PlayMaterialEventArgs& e);         // not while another colour comes or goes

  void ChangeMaterialShader(const std::string& effectName, bool applyToEyes);  // whatever else shows
  void ChangeMaterialShader(bool applyToEyes);                                 // back to what lasts
  void ResetDefaultShaders();                                                  // as if nothing lasted

 private:
  struct EffectSetup {
    std::string EffectName;
    Engine::Color EffectColor;
    bool ApplyToEyes = false;
  };
  using Effects = std::vector<EffectSetup>;  // the last one is the topmost
  struct Part {
    Engine::Ref<Engine::Material> Material;
    Engine::Ref<Engine::Shader> DefaultShader;
  };
  template <class T>
  struct Value {  // of all his materials
    Engine::NameId Property;
    T Now, Target;
    Engine::RoutineHandle Fade;
  };

  bool Count(const std::string& effectName, int32_t change);  // false: nothing holds it any more
  void ShowLasting(float seconds);
  const EffectSetup* Transparency() const;  // the one that shows; null: none
  const EffectSetup* Worn() const;          // whose shaders he wears; null: his own

  void CollectParts();                                         // once: what comes to him later isn't his
  void Wear(const std::string& effectName, bool applyToEyes);  // "": his own shaders
  void WearLasting(bool applyToEyes = true);
  template <class T>
  void Write(const Value<T>& value, T shown);
  template <class T>
  void FadeTo(Value<T>& value, T target, float seconds);
  template <class T>
  Engine::Routine Fade(Value<T>* value, T target, float seconds);
  template <class T>
  Engine::Routine FadeAndRest(Value<T>* value, T target, float seconds);
  Engine::Routine Blink(Engine::Color color, float seconds, float hold);

  const Engine::Ref<Engine::SceneObject> _fighter;
  std::vector<Part> _parts;
  bool _isRetro = false;                 // drawn with outlines
  std::map<std::string, int32_t> _held;  // by how many, each effect
  Effects _colors, _transparencies;
  Value<Engine::Color> _color;
  Value<float> _cutAmount;
};

}  // namespace Quib
