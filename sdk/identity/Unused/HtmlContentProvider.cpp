#include "sdk/identity/Unused/HtmlContentProvider.h"

namespace Kestrix::Identity {

static const std::string _kestrixLogoImageContent =
    "data:image/png;base64,"
    "iVBORw0KGgoAAAANSUhEUgAABAAAAAD3AQMAAAC5C7RyAAAABlBMVEX///8iIiIc2UY0AAAAAXRSTlMAQObYZgAAARVJREFUeNrt"
    "21EKhCAQANDoAnv/W3qD2SBaRE2qnx3o+WUyxoP5cRpblz+PFQAAAAAAAAAAAAAAAAAAAAAA4PWAbXwiymh+a+PjMCkAAAAAAAAA"
    "AAAASFUX3CoKHsRLAQAAAAAAAAAAAEDyuqA55G+P+yjdShzxfcBvvdk17EfscykAAAAAAAAAAAAASFIXRFcUlGnV0Ic175ncTWpe"
    "KAUAAAAAAAAAAAAAOfsFdWugPurH+cf/5fxaUb9er0gBAAAAAAAAAAAAQM7/C+Y/DpzFX6wL9AsAAAAAAAAAAAAAMtcFzVF/2CyI"
    "a3eHmoDJ/SIpAAAAAAAAAAAAAMhQF0gBAAAAAAAAAAAAAAAAAAAAAADAywFfUunt8iPys+4AAAAASUVORK5CYII=";

static std::string Page(const std::string& text) {
  return R"(<!DOCTYPE html>
<html>
<head>
  <title>Logged In</title>
  <style>
    .mainPanel {
      margin: auto; width: 50%; height: 50%; display: flex; justify-content: center; align-items: flex-start;
      background: url()" +
         _kestrixLogoImageContent +
         R"() no-repeat center / contain;
    }
  </style>
</head>
<body>
  <div class="mainPanel"><div><p style="position: relative; top: 10em">)" +
         text + R"(</p></div></div>
</body>
</html>
)";
}

std::string HtmlContentProvider::GetLoginSuccessHtmlContent() {
  return Page("You have been logged in! You may close this browser tab.");
}
std::string HtmlContentProvider::GetLogoutSuccessHtmlContent() {
  return Page("You have been logged out. You may close this browser tab.");
}

}  // namespace Kestrix::Identity
