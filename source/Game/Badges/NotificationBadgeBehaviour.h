#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

ENUM(NotificationBadge, Empty = -1, Notify = 0, One = 1, Two = 2, ThreePlus = 3, Claimable = 4, Unknown = 5);

// The mark on a button behind which something waits: a number, "!", or the sign that something can be claimed.
class NotificationBadgeBehaviour : public Engine::Component {
 public:
  void SetBadge(int32_t notificationValue);  // NotificationBadge; any other number: no badge

 private:
  Engine::Ref<Engine::SceneObject> _claimBadge, _textBadge;
  Engine::Ref<Engine::Label> _text;
  DESCRIBED(NotificationBadgeBehaviour)
};

// Shows the text of a badge node, such as "2" or "3+", on the badge below its object, or else on a copy of the game's
// standard badge.
class NotificationBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  static NotificationBadge BadgeOf(std::string_view text);

 private:
  Engine::Ref<NotificationBadgeBehaviour> Badge();
  Engine::Ref<NotificationBadgeBehaviour> _instanceNotificationBadge;
  DESCRIBED(NotificationBinding)
};

}  // namespace Quib
