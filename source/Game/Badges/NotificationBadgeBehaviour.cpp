#include "source/Game/Badges/NotificationBadgeBehaviour.h"

#include "engine/assets/Resources.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

DESCRIBE(NotificationBadgeBehaviour, Engine::Component, _claimBadge, _textBadge, _text);
DESCRIBE(NotificationBinding, Binding);

// ---- The badge

void NotificationBadgeBehaviour::SetBadge(int32_t notificationValue) {
  static constexpr const char* texts[] = {"!", "1", "2", "3+", nullptr, "?"};
  const bool isShown = notificationValue >= 0 && notificationValue < int32_t(std::size(texts));
  const bool isClaimable = notificationValue == int32_t(NotificationBadge::Claimable);
  if (_claimBadge) _claimBadge->SetActive(isShown && isClaimable);
  if (_textBadge) _textBadge->SetActive(isShown && !isClaimable);
  if (_text && isShown && !isClaimable) _text->Text = texts[notificationValue];
}

// ---- What it shows

NotificationBadge NotificationBinding::BadgeOf(std::string_view text) {
  switch (text.empty() ? '\0' : text.front()) {
    case '!':
      return NotificationBadge::Notify;
    case '1':
      return NotificationBadge::One;
    case '2':
      return NotificationBadge::Two;
    case '3':
      return NotificationBadge::ThreePlus;
    case 'v':
      return NotificationBadge::Claimable;
    default:
      return NotificationBadge::Unknown;
  }
}

void NotificationBinding::SetValue(const Engine::Any& value) {
  const auto* texts = value.As<InGameNotificationUtils::Badge>();
  const auto badge = Badge();
  if (badge) badge->SetBadge(int32_t(texts && !texts->empty() ? BadgeOf(texts->front()) : NotificationBadge::Empty));
}

Engine::Ref<NotificationBadgeBehaviour> NotificationBinding::Badge() {
  if (!_instanceNotificationBadge) _instanceNotificationBadge = Owner().FindBelow<NotificationBadgeBehaviour>();
  if (!_instanceNotificationBadge) {
    if (auto badge = Engine::Resources::Load<NotificationBadgeBehaviour>("notification_badge")) {
      _instanceNotificationBadge = Engine::Copy(*badge, Owner());
    }
  }
  return _instanceNotificationBadge;
}

}  // namespace Quib
