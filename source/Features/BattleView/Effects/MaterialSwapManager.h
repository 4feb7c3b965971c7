#pragma once

#include <map>

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

struct PlayMaterialEventArgs;

// Changes the look of one fighter by effects: tinted, frozen, half hidden. An effect lasts as long as it has sources. A
// colour with an alpha below 1 makes the fighter transparent, any other one tints it; only one effect of each kind is
// visible at a time.
class MaterialSwapManager : public Engine::Object {
 public:
  explicit MaterialSwapManager(Engine::SceneObject& fighter);

  void UpdatePersistentEffect(const PlayMaterialEventArgs& e);
  // The same for a change that the player doesn't see.
  void UpdatePersistentEffectCount(const std::string& effectName, int32_t changeCount, float transitionDuration);
  void BlinkColorOnce(const PlayMaterialEventArgs& e);  // ignored while another colour fades in or out

  // Shows this effect over the lasting ones.
  void ChangeMaterialShader(const std::string& effectName, bool applyToEyes);
  void ChangeMaterialShader(bool applyToEyes);  // back to the lasting effects
  void ResetDefaultShaders();                   // hides the lasting effects, too, except tints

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
  struct Value {  // one property of all materials
    Engine::NameId Property;
    T Now, Target;
    Engine::RoutineHandle Fade;
  };

  bool Count(const std::string& effectName, int32_t change);  // changes the number of sources; false: none is left
  void ShowLasting(float seconds);
  const EffectSetup* Transparency() const;   // the one that shows; null: the fighter is opaque
  const EffectSetup* VisibleEffect() const;  // the effect whose shaders show; null: the default ones

  void CollectParts();  // collects only once: materials that are added later aren't changed
  void ApplyShaders(const std::string& effectName, bool applyToEyes);  // empty name: the default shaders
  void ApplyLastingShaders(bool applyToEyes = true);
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
  bool _isRetro = false;                         // drawn with outlines
  std::map<std::string, int32_t> _sourceCounts;  // the number of sources of each effect
  Effects _colors, _transparencies;
  Value<Engine::Color> _color;
  Value<float> _cutAmount;
};

}  // namespace Quib
