#pragma once

#include <optional>

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/OrderedNameMap.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

class HelperComponent;
class QuibVadovView;

// What a clip has asked for, after the command's word, and who plays the clip.
class CommandCall {
 public:
  QuibVadovView& View;
  const std::string Name;  // the command's word, as written
  const std::vector<std::string> Arguments;
  const Engine::Ref<ISceneObject> Sender;  // none: the skill itself

  CommandCall(QuibVadovView& view, std::string name, std::vector<std::string> arguments,
              Engine::Ref<ISceneObject> sender)
      : View(view), Name(std::move(name)), Arguments(std::move(arguments)), Sender(std::move(sender)) {}

  size_t Count() const { return Arguments.size(); }
  const std::string& operator[](size_t index) const { return Arguments[index]; }
  bool Says(size_t index, std::string_view word) const;  // letter case doesn't matter; false beyond the last
  std::optional<float> Number(size_t index) const;       // none: there is no such argument, or it is no number
  std::optional<int32_t> Integer(size_t index) const;

  // By an argument. To leave out the helpers means the fighters themselves, "attacker" and "defender" too.
  Engine::Ref<ISceneObject> GetSceneObject(const std::string& name, bool excludeHelpers) const;
  std::vector<Engine::Ref<ISceneObject>> GetSceneObjects(const std::string& name, bool excludeHelpers) const;
  // A place: on the sender's own body, if he has one of that name.
  std::string GetHelperName(const std::string& name) const;
  std::vector<Engine::Ref<HelperComponent>> GetHelpers(const std::string& name) const;
  void TrySetMirrorCamera(const std::string& helperName) const;  // for "camera3" only

 private:
  std::string SideOfSender() const;
};

// A word that clips say, with the fewest and the most arguments. It adds itself from the file of what it does:
//   static const AnimationCommand _aim("aim", {2, 2}, [](CommandCall& call) { call.View.Places->AimObject(call[0], call[1]); });
class AnimationCommand {
 public:
  struct ArgumentCount {
    size_t Least, Most = SIZE_MAX;
  };
  using Action = void (*)(CommandCall& call);

  const ArgumentCount Count;
  const Action Run;

  AnimationCommand(const char* word, ArgumentCount count, Action run) : Count(count), Run(run) { All()[word] = this; }
  static const AnimationCommand* Find(std::string_view word);  // letter case doesn't matter; null: no command
  static std::vector<std::vector<std::string>> Parse(const std::string& text);  // the words of each command; never none

 private:
  static OrderedNameMap<const AnimationCommand*>& All();
};

// Does what the clips say: "aim attacker defender; leap". A wrong command costs that one alone; one whose objects aren't
// on the stage also those behind it.
class QuibAnimationCommandHandler : public StagePart {
 public:
  bool IsScreenCovered = false;  // by the last "fade"

  using StagePart::StagePart;
  void HandleCommand(const std::string& command, const Engine::Ref<ISceneObject>& sender);
};

}  // namespace Quib
