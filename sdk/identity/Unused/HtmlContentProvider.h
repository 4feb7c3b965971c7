#pragma once

#include <string>

namespace Kestrix::Identity {

// What the browser shows when the player is done there.
struct HtmlContentProvider {
  static std::string GetLoginSuccessHtmlContent();
  static std::string GetLogoutSuccessHtmlContent();
};

}  // namespace Kestrix::Identity
