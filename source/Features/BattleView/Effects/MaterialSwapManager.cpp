#include "source/Features/BattleView/Effects/MaterialSwapManager.h"

#include <ranges>

#include "engine/assets/Resources.h"
#include "framework/Frames/EventProxy.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/FighterMaterials.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackAsset.h"
#include "source/Features/BattleView/Feedback/FeedbackEventArgs.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;
using Shaders = VadovViewConstants::Shaders;

static constexpr Engine::Color _neutral{0.5f, 0.5f, 0.5f, 1};
static constexpr const char *_hidden = "Hidden", *_frozen = "Frozen";

// The textures of the ice shaders, which are the same for all fighters.
static void SetIceTextures(const Engine::Ref<BattleEffectFeedbackAsset>& feedback) {
  if (!feedback) return;
  auto& global = Engine::Properties::Global();
  if (feedback->FrozenMaterialTexture) global.Set("_IceShade", feedback->FrozenMaterialTexture);
  if (feedback->RetroFrozenMaterialTexture) global.Set("_RetroIceShade", feedback->RetroFrozenMaterialTexture);
}

MaterialSwapManager::MaterialSwapManager(Engine::SceneObject& fighter)
    : _fighter(fighter), _color{"_FXColor", _neutral, _neutral}, _cutAmount{"_CutAmount", 1, 1} {
  const auto view = The<NewVadovFacade>()->VadovView.As<QuibVadovView>();
  if (view) view->Assets->Load<BattleEffectFeedbackAsset>(BattleEffectFeedbackAsset::Path).WhenDone(&SetIceTextures);
}

// ---- The shaders of effects

enum class Area : uint8_t { Body, Eyes, Outline };

static Area AreaOf(const Engine::Material& material) {
  const auto isIn = [](std::string_view word, const std::string& name) { return name.find(word) != std::string::npos; };
  if (isIn("eye", Engine::ToLower(material.Name))) return Area::Eyes;
  return isIn("outline", material.Name) ? Area::Outline : Area::Body;
}

struct EffectShader {
  std::string_view EffectName;
  Area On;
  const char* Name;
};
static constexpr EffectShader _effectShaders[] = {
    {_hidden, Area::Body, Shaders::BODY_ALPHA_CUT_SHADER_NAME},
    {_hidden, Area::Eyes, Shaders::EYES_ALPHA_CUT_SHADER_NAME},
    {_frozen, Area::Body, Shaders::ICE_BODY_SHADER_NAME},
    {_frozen, Area::Eyes, Shaders::ICE_EYES_SHADER_NAME},
    {"RetroHidden", Area::Body, Shaders::RETRO_OUTLINE_SHADER_NAME},
    {"RetroFrozen", Area::Body, Shaders::RETRO_ICE_BODY_SHADER_NAME},
    {"RetroFrozen", Area::Outline, Shaders::RETRO_ICE_OUTLINE_SHADER_NAME}};

static bool HasShader(const std::string& effectName) {
  return std::ranges::find(_effectShaders, effectName, &EffectShader::EffectName) != std::end(_effectShaders);
}

// Null: the effect doesn't change that area.
static Engine::Ref<Engine::Shader> ShaderOf(std::string effectName, Area area, bool isRetro) {
  const bool hasRetroShader =
      effectName == _frozen ? area != Area::Eyes : effectName == _hidden && area == Area::Outline;
  if (isRetro && hasRetroShader) effectName = "Retro" + effectName;
  const char* name = nullptr;
  for (const EffectShader& shader : _effectShaders) {
    const bool isForArea = shader.On == area || (shader.On == Area::Body && area == Area::Outline);
    if (shader.EffectName == effectName && isForArea) name = shader.Name;
  }
  return name ? Engine::Resources::Load<Engine::Shader>(name) : nullptr;
}

void MaterialSwapManager::CollectParts() {
  if (!_parts.empty() || !_fighter) return;
  for (const auto& material : FighterMaterials(*_fighter)) {
    if (material->Shader && material->Shader->Name == Shaders::BODY_ALPHA_CUT_SHADER_NAME) continue;
    _parts.push_back({material, material->Shader});
    if (AreaOf(*material) == Area::Outline) _isRetro = true;
  }
}

// Applies the effect's shaders. Parts that the effect doesn't change return to their default shader.
void MaterialSwapManager::ApplyShaders(const std::string& effectName, bool applyToEyes) {
  for (const Part& part : _parts) {
    const Area area = AreaOf(*part.Material);
    const auto shader = area != Area::Eyes || applyToEyes ? ShaderOf(effectName, area, _isRetro) : nullptr;
    part.Material->Shader = shader ? shader : part.DefaultShader;
  }
}
void MaterialSwapManager::ApplyLastingShaders(bool applyToEyes) {
  const EffectSetup* effect = VisibleEffect();
  ApplyShaders(effect ? effect->EffectName : "", effect && effect->ApplyToEyes && applyToEyes);
}

void MaterialSwapManager::ChangeMaterialShader(const std::string& effectName, bool applyToEyes) {
  CollectParts();
  if (HasShader(effectName)) ApplyShaders(effectName, applyToEyes);
}
void MaterialSwapManager::ChangeMaterialShader(bool applyToEyes) {
  ApplyLastingShaders(applyToEyes);
  Write(_cutAmount, _cutAmount.Now);
}
void MaterialSwapManager::ResetDefaultShaders() {
  ApplyShaders("", /*applyToEyes=*/false);
  Write(_cutAmount, 1.f);  // the default shaders show the whole fighter
}

// ---- Lasting effects

bool MaterialSwapManager::Count(const std::string& effectName, int32_t change) {
  const int32_t count = _sourceCounts[effectName] += change;
  if (count > 0) return true;
  _sourceCounts.erase(effectName);
  for (Effects* effects : {&_colors, &_transparencies})
    std::erase_if(*effects, [&](const EffectSetup& effect) { return effect.EffectName == effectName; });
  return false;
}

void MaterialSwapManager::UpdatePersistentEffect(const PlayMaterialEventArgs& e) {
  CollectParts();
  if (Count(e.EffectType, e.ChangeCount)) {
    Effects& effects = e.EffectColor.A < 1 ? _transparencies : _colors;
    std::erase_if(effects, [&](const EffectSetup& effect) { return effect.EffectName == e.EffectType; });
    effects.push_back({e.EffectType, e.EffectColor, e.ApplyToEyes});
  }
  ShowLasting(e.TransitionDuration);
}

// The player doesn't see this change, so the effect moves below the visible one.
void MaterialSwapManager::UpdatePersistentEffectCount(const std::string& effectName, int32_t changeCount,
                                                      float transitionDuration) {
  if (Count(effectName, changeCount)) {
    const auto effect = std::ranges::find(_colors, effectName, &EffectSetup::EffectName);
    if (effect != _colors.end() && effect + 1 != _colors.end()) std::rotate(effect, effect + 1, _colors.end() - 1);
  }
  ShowLasting(transitionDuration);
}

// Ice has priority over all other transparencies.
const MaterialSwapManager::EffectSetup* MaterialSwapManager::Transparency() const {
  const EffectSetup* shown = nullptr;
  for (const EffectSetup& effect : _transparencies) {
    if (effect.EffectName == _frozen) return &effect;
    if (HasShader(effect.EffectName)) shown = &effect;
  }
  return shown;
}

const MaterialSwapManager::EffectSetup* MaterialSwapManager::VisibleEffect() const {
  for (const EffectSetup& effect : _colors | std::views::reverse) {
    if (HasShader(effect.EffectName)) return &effect;
  }
  return Transparency();
}

// Applies a new effect's shaders at once. Those of an ended effect stay until the colours have faded back.
void MaterialSwapManager::ShowLasting(float seconds) {
  FadeTo(_color, _colors.empty() ? _neutral : _colors.back().EffectColor, seconds);
  const EffectSetup* transparency = Transparency();
  FadeTo(_cutAmount, transparency ? transparency->EffectColor.A : 1, seconds);
  if (VisibleEffect() || !(_color.Fade.IsRunning() || _cutAmount.Fade.IsRunning())) ApplyLastingShaders();
}

// ---- Fading

template <class T>
void MaterialSwapManager::Write(const Value<T>& value, T shown) {
  for (const Part& part : _parts) part.Material->Set(value.Property, shown);
}

template <class T>
void MaterialSwapManager::FadeTo(Value<T>& value, T target, float seconds) {
  if (value.Target == target) return;
  value.Target = target;
  EventProxy::StopCoroutine(value.Fade);
  value.Fade = EventProxy::StartCoroutine(FadeAndRest(&value, target, seconds));
}

template <class T>
Engine::Routine MaterialSwapManager::FadeAndRest(Value<T>* value, T target, float seconds) {
  co_await Fade(value, target, seconds);
  ApplyLastingShaders();
}

template <class T>
Engine::Routine MaterialSwapManager::Fade(Value<T>* value, T target, float seconds) {
  const T start = value->Now;
  float part = 0;
  while (part < 1) {
    part = seconds > 0 ? part + Engine::Time::Delta() / seconds : 1;
    value->Now = Engine::Lerp(start, target, part);
    Write(*value, value->Now);
    co_await Engine::NextFrame();
  }
}

void MaterialSwapManager::BlinkColorOnce(const PlayMaterialEventArgs& e) {
  if (_color.Fade.IsRunning()) return;
  ChangeMaterialShader(e.EffectType, e.ApplyToEyes);
  _color.Fade = EventProxy::StartCoroutine(Blink(e.EffectColor, e.TransitionDuration, e.BlinkWaitAmount));
}

Engine::Routine MaterialSwapManager::Blink(Engine::Color color, float seconds, float hold) {
  co_await Fade(&_color, color, seconds);
  co_await Engine::Seconds(hold);
  co_await FadeAndRest(&_color, _color.Target, seconds);
}

}  // namespace Quib
