#include "source/Features/BattleView/Animation/AnimationCommand.h"

#include <iterator>
#include <ranges>
#include <sstream>

#include "source/Features/BattleView/Animation/ReadDecimal.h"
#include "source/Features/BattleView/Cameras/MirrorCameraController.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Stage/HelperComponent.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

static bool IsSame(std::string_view a, std::string_view b) { return Engine::CompareText(a, b, true) == 0; }

// ---- Arguments

bool CommandCall::HasWord(size_t index, std::string_view word) const {
  return index < Count() && IsSame(Arguments[index], word);
}
std::optional<float> CommandCall::Number(size_t index) const {
  return index < Count() ? ReadDecimal(Arguments[index]) : std::nullopt;
}
std::optional<int32_t> CommandCall::Integer(size_t index) const {
  int32_t number = 0;
  const bool isNumber = index < Count() && Battle::ReadInteger(Arguments[index], number);
  return isNumber ? std::optional(number) : std::nullopt;
}

// ---- The objects that they name

static std::string FighterOr(const std::string& name) {
  if (IsSame(name, "attacker")) return VadovViewConstants::SelectedAttackerIdentifier;
  if (IsSame(name, "defender")) return VadovViewConstants::SelectedDefenderIdentifier;
  return name;
}
Engine::Ref<ISceneObject> CommandCall::GetSceneObject(const std::string& name, bool excludeHelpers) const {
  return View.Objects->GetSceneObject(excludeHelpers ? FighterOr(name) : name, excludeHelpers);
}
std::vector<Engine::Ref<ISceneObject>> CommandCall::GetSceneObjects(const std::string& name,
                                                                    bool excludeHelpers) const {
  return View.Objects->GetSceneObjects(excludeHelpers ? FighterOr(name) : name, excludeHelpers);
}

// The places on a body are registered as "attacker…" or "defender…". Only the first defender counts as "defender" here,
// so a clip of any other one finds no place on its own body.
std::string CommandCall::SideOfSender() const {
  const auto isSender = [this](const char* name) {
    const auto fighter = View.Objects->GetSceneObject(name, /*excludeHelpers=*/true);
    return fighter && Sender && fighter->Identifier() == Sender->Identifier();
  };
  if (isSender(VadovViewConstants::SelectedAttackerIdentifier)) return "attacker";
  if (isSender(VadovViewConstants::SelectedDefenderIdentifier)) return "defender";
  return "";
}
std::string CommandCall::GetHelperName(const std::string& name) const {
  const std::string own = SideOfSender() + name;
  return View.Objects->GetSceneObject(own, /*excludeHelpers=*/false) ? own : name;
}
std::vector<Engine::Ref<HelperComponent>> CommandCall::GetHelpers(const std::string& name) const {
  return View.Objects->GetHelpers(GetHelperName(name));
}

void CommandCall::TrySetMirrorCamera(const std::string& helperName) const {
  const auto camera = IsSame(helperName, "camera3") ? GetSceneObject(helperName, /*excludeHelpers=*/true) : nullptr;
  if (camera) View.MirrorCameras->TrySetMirrorCamera(*camera);
}

// ---- The commands

OrderedNameMap<const AnimationCommand*>& AnimationCommand::All() {
  static OrderedNameMap<const AnimationCommand*> all;
  return all;
}
const AnimationCommand* AnimationCommand::Find(std::string_view word) {
  const auto found = All().find(word);
  return found == All().end() ? nullptr : found->second;
}

std::vector<std::vector<std::string>> AnimationCommand::Parse(const std::string& text) {
  std::vector<std::vector<std::string>> commands;
  for (const auto part : std::views::split(text, ';')) {
    std::istringstream words(std::string(part.begin(), part.end()));
    commands.emplace_back(std::istream_iterator<std::string>(words), std::istream_iterator<std::string>());
  }
  std::erase_if(commands, [](const auto& words) { return words.empty(); });
  return commands;
}

void QuibAnimationCommandHandler::HandleCommand(const std::string& command, const Engine::Ref<ISceneObject>& sender) {
  for (const auto& words : AnimationCommand::Parse(command)) {
    const AnimationCommand* found = AnimationCommand::Find(words[0]);
    if (!found) continue;
    CommandCall call(_view, words[0], {words.begin() + 1, words.end()}, sender);
    try {
      const bool isCountRight = call.Count() >= found->Count.Min && call.Count() <= found->Count.Max;
      if (!isCountRight) throw InvalidCommandArgumentsException(call.Name, call.Arguments);
      found->Run(call);
    } catch (const VadovViewException&) {  // a clip may use a command that this stage or fighter doesn't support
    }
  }
}

}  // namespace Quib
