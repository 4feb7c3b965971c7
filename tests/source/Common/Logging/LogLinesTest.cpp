/*
 * Checks the text that the logging helpers build and the entries that reach the engine log. Small
 * types defined here serve as callers: the helpers work out the calling method, its class and the
 * class of the object, and the tests compare the prefix made from these. The expected strings
 * contain names of this file, its types and its methods, so renaming one of them breaks a test.
 */
#include <gtest/gtest.h>

#include "client/Request.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"
#include "protocol/envelope.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"

using namespace Quib;

namespace {

struct Shop : Engine::Object {
  std::string Buy() const { return DebugLogHelper::FormatWithMethodCaller("sold out", *this); }
  std::string BuyFor(std::string_view member) const {
    // The call sits in a lambda on purpose: the line must still name BuyFor, the method around it.
    auto buy = [&](int32_t) { return DebugLogHelper::FormatWithMethodCaller("sold out", *this, 0, 3, member); };
    return buy(1);
  }
  template <class T>
  static std::string Sell(const std::vector<T>&) {
    return DebugLogHelper::FormatWithMethodCalls("sold");
  }
  DESCRIBED(Shop)
};
DESCRIBE(Shop, Engine::Object);
struct GemShop : Shop {
  DESCRIBED(GemShop)
};
DESCRIBE(GemShop, Shop);

TEST(DebugLogHelperTest, ALogLineNamesItsOrigin) {
  // Holds the number of the line directly below, so the two statements must stay next to each
  // other.
  std::string line = std::to_string(__LINE__ + 1);
  EXPECT_EQ(DebugLogHelper::FormatWithCallerInfo("gone"), "[LogLinesTest.cpp] [TestBody()] [L " + line + "] gone");
  // With false the origin follows the message, and an empty location leaves its brackets in place
  // with nothing in them.
  EXPECT_EQ(DebugLogHelper::FormatWithCallerInfo("gone", false, {}), "gone [] [()] [L ]");

  EXPECT_EQ(Shop().Buy(), "[Shop.Buy] sold out");
  // Buy is defined in Shop but runs on a GemShop, so a second tag gives the object's class and its
  // base.
  EXPECT_EQ(GemShop().Buy(), "[Shop.Buy] [GemShop:Shop] sold out");
  EXPECT_EQ(Shop().BuyFor("BuyFor"), "[Shop.BuyFor] sold out");
  // A member name that differs from the calling method gets its own tag. The same name, as in the
  // line before, isn't repeated.
  EXPECT_EQ(Shop().BuyFor("Refund"), "[Shop.BuyFor] [Shop.Refund] sold out");
  // The template argument of Sell must not show up in the method name.
  EXPECT_EQ(Shop::Sell<std::vector<int32_t>>({}), "[Shop.Sell] sold");
}

// These calls must stay on the stack: they aren't inlined, and do something after the inner call.
struct Login : Engine::Object {
  [[gnu::noinline]] std::string HandleError(const Client::ErrorResponse* error) {
    return DebugLogHelper::FormatErrorResponse(error, &_request) + "";
  }
  [[gnu::noinline]] std::string Try(const Client::ErrorResponse* error) { return HandleError(error) + ""; }
  Client::TCustomError _request;
};

TEST(DebugLogHelperTest, AFailedRequestIsLoggedInOneLine) {
  auto refusal = std::make_shared<Client::TCustomError>();
  refusal->Type = Client::TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH;
  refusal->Info = "old";
  Client::ErrorResponse error(299, refusal, {});
  Login login;
  login._request.Info = "x";
  std::string line = login.Try(&error);
  EXPECT_TRUE(line.starts_with("StackTrace tags: ")) << line;
  // Without function names in the program the stack can't be checked, so callers stays empty and
  // only the text after it is searched for. With names, the outermost caller comes first, and
  // HandleError, which calls the helper itself, is left out.
  bool knowsNames = !Engine::StackFunctions().at(0).empty();  // as the program was linked
  std::string_view callers = knowsNames ? ".TestBody] [Login.Try] " : "";
  EXPECT_NE(line.find(std::string(callers) + "ErrorResponse: Code = '299' "), std::string::npos) << line;
  // The error type is written as name and number. 'old' comes from the refusal and 'x' from the
  // request, so mixing up the two objects would show.
  EXPECT_TRUE(
      line.ends_with("| CustomError.Type = 'ERROR_DATA_MODEL_VERSION_MISMATCH - 24' | CustomError.Info = 'old' | "
                     "Request = 'TCustomError(Info: x)'"))
      << line;
  // A null error is allowed: the labels stay and their values are empty.
  EXPECT_TRUE(DebugLogHelper::FormatErrorResponse(nullptr).ends_with(
      "ErrorResponse: Code = '' | CustomError.Type = ' - ' | CustomError.Info = '' | Request = ''"));
}

TEST(DebugLogHelperTest, ObjectsAreLoggedWithTheirPath) {
  Engine::SceneObject root;
  root.Name = "Shop";
  EXPECT_EQ(DebugLogHelper::GetPath(root), "Shop");
  EXPECT_EQ(DebugLogHelper::GetPath({}), "");
  Engine::SceneObject::Create("Title", root);
  Engine::SceneObject& buy = Engine::SceneObject::Create("Buy", root);
  // Title was added first and has index 0, so Buy has index 1.
  EXPECT_EQ(DebugLogHelper::GetPathWithSiblingIndex(buy), "Path = 'Shop/Buy' | SiblingIndex = 1");
}

TEST(QuibDebugTest, AllKindsOfMessagesAreLogged) {
  Engine::Log::Clear();
  Shop shop;
  QuibDebug::Log(5);
  QuibDebug::LogWarningFormatWithContext(shop, "{0} of {1}", 3, "5");
  QuibDebug::LogErrorFormat("100 %");
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_EQ(lines[0].Text, "5");
  EXPECT_EQ(lines[1].Text, "3 of 5");
  EXPECT_EQ(lines[1].Level, Engine::Severity::Warning);
  EXPECT_TRUE(lines[1].Context == Engine::Ref<Engine::Object>(shop));
  EXPECT_EQ(lines[2].Level, Engine::Severity::Error);

  // The value type is taken from each entry, not from the map: 5 gives 'int', while an empty Any
  // gives an empty type and an empty value.
  std::map<std::string, Engine::Any> values{{"gems", 5}, {"name", Engine::Any()}};
  EXPECT_EQ(QuibDebug::FormatDictionaryForLog(values),
            "* Key type = 'string' | Value type = 'int'\ndictionary['gems'] = '5' \n\n"
            "* Key type = 'string' | Value type = ''\ndictionary['name'] = '' \n\n");
}

}  // namespace
