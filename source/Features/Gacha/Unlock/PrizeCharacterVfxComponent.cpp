#include "source/Features/Gacha/Unlock/PrizeCharacterVfxComponent.h"

#include <set>

#include "engine/animation/Animator.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Features/BattleView/Animation/CollectionVfxParsedCommand.h"
#include "source/Features/Gacha/Unlock/SimpleFollowerComponent.h"

namespace Quib {

DESCRIBE(PrizeCharacterVfxComponent, Engine::Component, SendCommand);

using Command = CollectionVfxParsedCommand;

static std::optional<Command> Parse(std::string text) {
  text.erase(0, text.find_first_not_of(' '));
  text.erase(text.find_last_not_of(' ') + 1);
  Command command;
  const bool isCommand = text.starts_with(Command::COMMAND_FUNCTION) && command.TryParseCommand(text);
  return isCommand && !command.VfxName.empty() ? std::optional(command) : std::nullopt;
}

// ---- Loading, before the character is shown

std::vector<std::string> PrizeCharacterVfxComponent::NamedEffects() const {
  const auto animator = Owner().Find<Engine::Animator>();
  const auto controller = animator ? animator->Controller() : nullptr;
  if (!controller) return {};
  std::set<std::string> names;
  for (const auto& [clip, replacement] : controller->Clips()) {
    const auto& played = replacement ? replacement : clip;
    if (!played) continue;
    for (const Engine::ClipEvent& event : played->Events) {
      if (event.Function != SEND_COMMAND_FUNCTION_NAME) continue;
      if (const auto command = Parse(event.Text)) names.insert(command->VfxName);
    }
  }
  return {names.begin(), names.end()};
}

void PrizeCharacterVfxComponent::LoadVfxFromAnimatorEvents(Engine::Callback<void()> loaded) {
  auto names = NamedEffects();
  std::erase_if(names, [this](const std::string& name) { return _vfxPool.HasTemplate(name); });
  if (names.empty()) return loaded();
  _loaded = std::move(loaded);
  _loads = names.size();
  for (const std::string& name : names) {
    _vfxLoader.LoadVfx(name).WhenDone(
        Engine::Bind(this, [this, name](const Engine::Ref<VfxSceneObject>& effect) { Attach(name, effect); }));
  }
}

void PrizeCharacterVfxComponent::Attach(const std::string& name, const Engine::Ref<VfxSceneObject>& effect) {
  if (effect) {
    Engine::SceneObject& object = effect->Owner();
    object.SetParent(Owner(), false);
    Morvent::GameObjectUtils::SetLayerRecursive(object, Owner().Layer);
    object.Require<SimpleFollowerComponent>();
    _vfxPool.AddVfxTemplate(name, *effect);
  }
  if (--_loads == 0) std::exchange(_loaded, {})();
}

// ---- Playing, while the character moves

Engine::Ref<Engine::SceneObject> PrizeCharacterVfxComponent::FindTarget(const std::string& name) const {
  for (Engine::SceneObject* child : Owner().Children()) {
    if (Engine::CompareText(child->Name, name, true) == 0) return child;
  }
  return Owner();
}

void PrizeCharacterVfxComponent::SendCommand(const std::string& text) {
  const auto command = Parse(text);
  const auto effect = command ? _vfxPool.GetVfxInstance(command->VfxName) : nullptr;
  if (!effect) return;
  auto& follower = effect->Owner().Require<SimpleFollowerComponent>();
  const auto target = FindTarget(command->TargetName);
  follower.SetTarget(target);
  follower.HandleLateFrame();
  if (command->IsFixed) follower.SetTarget({});
  effect->PlayOneShot({});
}

}  // namespace Quib
