/*
 * Builds labels from JSON templates on a test screen and checks how their components fill in
 * texts, sizes and fonts. The fixture registers one localization service, fed by a table in
 * memory, before any label exists. A label gets its text in a later frame or when the service
 * announces that it is ready, so tests run frames between adding a label and reading it. Fonts
 * change when RemapFonts is called on the service.
 */
#include <gtest/gtest.h>

#include "engine/assets/Resources.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationComponent.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Unused/LocalizationNoRichTextComponent.h"
#include "tests/support/TableOfTexts.h"
#include "tests/support/UiScreen.h"

using namespace Quib;

struct LocalizedTextsTest : testing::Test {
  UiScreen Screen;
  TableOfTexts Table;
  Engine::Ref<LocalizationService> Service;

  LocalizedTextsTest() {
    LocInternalImpl::Managers managers{Table};
    Service = Glidan::ServiceFactory::Instance().RegisterSingleton<LocalizationService>(
        Engine::MakeOwned<LocalizationService>(Engine::MakeOwned<LocInternalImpl>(managers)));
  }
  // The components reach the service through a shared reference, which would otherwise still point
  // to this test's service in the next test.
  ~LocalizedTextsTest() override { LocalizationComponent::ResetLocalizationServiceReference(); }

  // The component is pasted into the template as it is, so it must consist of complete "name":
  // {...} members without a comma at the end. The label returned belongs to the copy on the
  // canvas, not to the template.
  Engine::Label& Add(const std::string& component) {
    auto parent = Engine::Resources::Read<Engine::SceneObject>(
        R"({ "type": "Template", "name": "Title", "UiRect": {}, "Label": {}, )" + component + " }");
    return *Engine::Copy(parent, Screen.Canvas).Find<Engine::Label>();
  }
};

TEST_F(LocalizedTextsTest, ALabelWaitsForTheTextTables) {
  Engine::Label& title = Add(R"("LocalizationComponent": { "key": "title", "isUpperCase": true })");
  Engine::Label& plain = Add(R"("LocalizationNoRichTextComponent": { "key": "title" })");
  Engine::Label& empty = Add(R"("LocalizationComponent": {})");
  Screen.App.Frame();
  EXPECT_EQ(title.Text, "");
  Table.Bring("1", "title|<b>Schön</b> 1 < 2\\n<i>now</i>");
  ASSERT_TRUE(Screen.App.FramesUntil([&] { return Service->Ready(); }));
  // The \n has to become a line break before the text is put in upper case, or it would turn into
  // \N. Tags are changed along with the text.
  EXPECT_EQ(title.Text, "<B>SCHÖN</B> 1 < 2\n<I>NOW</I>");
  // Tags are removed, but the single "<" in "1 < 2" isn't one and stays.
  EXPECT_EQ(plain.Text, "Schön 1 < 2\nnow");
  EXPECT_EQ(empty.Text, "");

  title.Text = "changed";
  Morvent::MessageRouter::RaiseMessage(LocalizationReadyMessage());
  // A label that has its text ignores further messages, so a text set by other code isn't
  // overwritten.
  EXPECT_EQ(title.Text, "changed");
  // The ready message has already been sent, so this label has to look up its text on its own in
  // its first frame.
  Engine::Label& late = Add(R"("LocalizationComponent": { "key": "title" })");
  Screen.App.Frame();
  EXPECT_EQ(late.Text, "<b>Schön</b> 1 < 2\n<i>now</i>");
}

TEST_F(LocalizedTextsTest, ALabelKeepsItsDefaultWhileItsKeyIsMissing) {
  Table.Bring("1", "title|Now");
  ASSERT_TRUE(Screen.App.FramesUntil([&] { return Service->Ready(); }));
  Engine::Label& button = Add(R"("LocalizationComponent": { "key": "bt_ok" })");
  // Set before the first frame, in which the component looks for its key. The key is missing, so
  // this text stays, whereas the label without a text shows the key.
  button.Text = "OK";
  Engine::Label& empty = Add(R"("LocalizationComponent": { "key": "bt_ok" })");
  Screen.App.Frame();
  EXPECT_EQ(button.Text, "OK");
  EXPECT_EQ(empty.Text, "bt_ok");
}

TEST_F(LocalizedTextsTest, ATextFitsItsRectangle) {
  Engine::Label& text =
      Add(R"("SetUITextMaxRectAfterLength": { "MaxWidth": 60 }, "LocalizationComponent": { "key": "k" })");
  Table.Bring("1", "k|ab");
  ASSERT_TRUE(Screen.App.FramesUntil([&] { return text.Text == "ab"; }));
  // The text is narrower than 60, so the rectangle takes its preferred width. The height of 100
  // isn't changed.
  EXPECT_EQ(text.GetRect().Size(), (Engine::Vector2{text.PreferredSize().X, 100}));
  Engine::Label& longText = Add(
      R"("SetUITextMaxRectAfterLength": { "MaxWidth": 60, "BorderWidth": 5 }, "LayoutElement": {},
         "LocalizationComponent": { "key": "a long text" })");
  Screen.App.Frame();
  // The key isn't in the table and serves as the long text. Its width is cut to 60 and the border
  // of 5 is added afterwards, giving 65, which goes to the layout element.
  EXPECT_EQ(longText.Owner().Find<Engine::LayoutElement>()->Preferred, (Engine::Vector2{65, 100}));
}

TEST_F(LocalizedTextsTest, ADestroyedLabelStopsListening) {
  // Compared with the count before, since the service may have other listeners.
  const size_t listeners = Service->FontChanged.Count();
  Engine::Label& text = Add(R"("FontChangeListener": {})");
  EXPECT_EQ(Service->FontChanged.Count(), listeners + 1);
  Engine::Destroy(text.Owner());
  // Gives the destroyed object time to go and to remove its listener.
  Screen.App.Frames(2);
  EXPECT_EQ(Service->FontChanged.Count(), listeners);
}

// Fonts and materials are matched by name, so the tests need assets that have one.
template <class T>
static Engine::Ref<T> Named(const std::string& name) {
  auto asset = Engine::CreateAsset<T>();
  asset->Name = name;
  return asset;
}

TEST_F(LocalizedTextsTest, FontsFollowTheLanguage) {
  auto designed = Named<Engine::Font>("Heavy"), arabic = Named<Engine::Font>("Arabic");
  auto style = Named<Engine::Material>("Heavy - Blue Outline"),
       arabicStyle = Named<Engine::Material>("Arabic - Blue Outline");
  auto otherStyle = Named<Engine::Material>("Arabic - Plain");
  auto mapping = Engine::CreateAsset<ExoticTextMeshFontMapping>();
  // "HEAVY" has to match the font "Heavy" in spite of the case. The material is chosen by what
  // follows the font's name: "Blue Outline" picks arabicStyle, although otherStyle comes first.
  mapping->Mapping = {{"Thin", Named<Engine::Font>("Other"), {}}, {"HEAVY", arabic, {otherStyle, arabicStyle}}};

  Engine::Label& text = Add(R"("FontChangeListener": {})");
  Engine::Label& unstyled = Add(R"("FontChangeListener": {})");
  for (Engine::Label* label : {&text, &unstyled}) {
    label->Font = designed;
    label->Style = "Bold";
    label->Overflow = "Ellipsis";
  }
  text.SharedFontMaterial = style;
  // Enabling the object again makes the listener note the font, material and overflow that were
  // set after Add. These are what a later mapping starts from and can return to.
  text.Owner().SetActive(false);
  text.Owner().SetActive(true);
  unstyled.Owner().SetActive(false);
  unstyled.Owner().SetActive(true);
  text.Overflow = "Masked";

  Service->RemapFonts(mapping);
  EXPECT_TRUE(text.Font == arabic && text.SharedFontMaterial == arabicStyle);
  // The style is cleared, and the overflow goes back from "Masked" to the "Ellipsis" noted when
  // the label was enabled.
  EXPECT_EQ(text.Style + text.Overflow, "Ellipsis");
  EXPECT_TRUE(unstyled.Font == arabic && !unstyled.SharedFontMaterial);

  // The label now uses "Arabic", which the mapping has no entry for. The lookup must start from
  // the designed font to find the same result again.
  Service->RemapFonts(mapping);
  EXPECT_TRUE(text.SharedFontMaterial == arabicStyle);
  // A mapping without entries brings back the designed font and material.
  Service->RemapFonts(Engine::CreateAsset<ExoticTextMeshFontMapping>());
  EXPECT_TRUE(text.Font == designed && text.SharedFontMaterial == style);

  Table.Spoken.Language = "Russian";
  text.Style = "Bold";
  Service->RemapFonts(mapping);
  // In Russian the style is kept, while the first mapping above cleared it.
  EXPECT_EQ(text.Style, "Bold");
}
