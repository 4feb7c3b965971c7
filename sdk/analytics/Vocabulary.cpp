#include "sdk/analytics/Vocabulary.h"

#include "sdk/core/NativeInfo.h"

namespace Kestrix::Analytics::Vocabulary {

AuthorisationStatus AuthorisationStatus::GetAuthorisationStatus(IDFAPermissionStatus status) {
  switch (status) {
    case IDFAPermissionStatus::NotDetermined:
      return NotDetermined();
    case IDFAPermissionStatus::Restricted:
      return Restricted();
    case IDFAPermissionStatus::Denied:
      return Denied();
    case IDFAPermissionStatus::Authorized:
      return Authorized();
    case IDFAPermissionStatus::Invalid:
      break;
  }
  return NotAssigned();
}

}  // namespace Kestrix::Analytics::Vocabulary
