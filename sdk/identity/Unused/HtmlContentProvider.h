#pragma once

#include <string>

namespace Kestrix::Identity {

// The page shown in the browser at the end of the sign-in.
struct HtmlContentProvider {
  static std::string GetLoginSuccessHtmlContent();
  static std::string GetLogoutSuccessHtmlContent();
};

}  // namespace Kestrix::Identity
