#pragma once

#include <optional>

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/OrderedNameMap.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

class HelperComponent;
class QuibVadovView;

// The arguments of a command in a clip, and the object that plays the clip.
class CommandCall {
 public:
  QuibVadovView& View;
  const std::string Name;  // the command's name, as written
  const std::vector<std::string> Arguments;
  const Engine::Ref<ISceneObject> Sender;  // the object on which the clip plays

  CommandCall(QuibVadovView& view, std::string name, std::vector<std::string> arguments,
              Engine::Ref<ISceneObject> sender)
      : View(view), Name(std::move(name)), Arguments(std::move(arguments)), Sender(std::move(sender)) {}

  size_t Count() const { return Arguments.size(); }
  const std::string& operator[](size_t index) const { return Arguments[index]; }
  bool HasWord(size_t index, std::string_view word) const;  // ignores letter case; false beyond the last argument
  std::optional<float> Number(size_t index) const;          // none: there is no such argument, or it is no number
  std::optional<int32_t> Integer(size_t index) const;

  // Finds objects by an argument. With `excludeHelpers`, returns the fighter on a place instead of the place, and the
  // skill's fighters for "attacker" and "defender".
  Engine::Ref<ISceneObject> GetSceneObject(const std::string& name, bool excludeHelpers) const;
  std::vector<Engine::Ref<ISceneObject>> GetSceneObjects(const std::string& name, bool excludeHelpers) const;
  // Returns the name of the place on the sender's own body if there is one, otherwise `name`.
  std::string GetHelperName(const std::string& name) const;
  std::vector<Engine::Ref<HelperComponent>> GetHelpers(const std::string& name) const;
  void TrySetMirrorCamera(const std::string& helperName) const;  // for "camera3" only

 private:
  std::string SideOfSender() const;
};

// A command that clips can contain, with its minimum and maximum number of arguments. It registers itself in the file
// that implements it:
//   static const AnimationCommand _aim(
//       "aim", {2, 2}, [](CommandCall& call) { call.View.Places->AimObject(call[0], call[1]); });
class AnimationCommand {
 public:
  struct ArgumentCount {
    size_t Min, Max = SIZE_MAX;
  };
  using Action = void (*)(CommandCall& call);

  const ArgumentCount Count;
  const Action Run;

  AnimationCommand(const char* word, ArgumentCount count, Action run) : Count(count), Run(run) { All()[word] = this; }
  static const AnimationCommand* Find(std::string_view word);                   // ignores letter case; null: unknown
  static std::vector<std::vector<std::string>> Parse(const std::string& text);  // each command's words; none is empty

 private:
  static OrderedNameMap<const AnimationCommand*>& All();
};

// Runs the commands of clips: "aim attacker defender; leap". Unknown commands are skipped, and so are those that throw
// a VadovViewException. Any other error ends the text.
class QuibAnimationCommandHandler : public StagePart {
 public:
  bool IsScreenCovered = false;  // by the last "fade"

  using StagePart::StagePart;
  void HandleCommand(const std::string& command, const Engine::Ref<ISceneObject>& sender);
};

}  // namespace Quib
