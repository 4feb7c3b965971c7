// Fonts, pictures and materials that many scenes use by their index. The fonts are those of the player's language.
#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Components/Unused/UISharedManager.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "tests/support/TableOfTexts.h"
#include "tests/support/TestScene.h"

namespace Quib {

// The scene is written as JSON, and the fonts and materials it names are small asset files in the
// test's folder.
struct SharedUITest : testing::Test, TestScene {
  TableOfTexts Table;
};

TEST_F(SharedUITest, FontsAndMaterialsFollowTheLanguage) {
  for (const char* font : {"Heavy", "Thin"}) { Folder.Write(std::string(font) + ".asset", R"({ "type": "Font" })"); }
  Folder.Write("Text_Outline_Black.asset", R"({ "type": "Material", "Values": { "_OutlineWidth": 0.5 } })");
  Folder.Write("Blue.asset", R"({ "type": "Material" })");
  // Everything hangs below an inactive object, so that the components are first switched on by
  // SetActive further down, when the localization service has been registered.
  Load(R"({ "name": "All", "active": false, "children": [
    { "name": "Shared", "UISharedManager": { "_fontAssetsToBeUsed": ["Heavy.asset", "Thin.asset"], "_materialsToBeUsed": ["Blue.asset"], "_fallbackFont": 1 } },
    { "name": "Second", "UISharedManager": {} },
    { "name": "Title", "UiRect": {}, "Label": { "SharedFontMaterial": "Text_Outline_Black.asset" }, "UITextShared": {} },
    { "name": "Text", "UiRect": {}, "Label": { "SharedFontMaterial": "Blue.asset" }, "UITextShared": { "FontReference": 7 } },
    { "name": "Picture", "UiRect": {}, "Image": {}, "UIMaterialShared": { "MaterialFieldTarget": "#Picture" } } ] })");
  App->Frame();
  auto& locator = Glidan::ServiceFactory::Instance();
  const auto service = locator.RegisterSingleton<LocalizationService>(
      Engine::MakeOwned<LocalizationService>(Engine::MakeOwned<LocInternalImpl>(LocInternalImpl::Managers{Table})));
  Object("All").SetActive(true);
  App->Frames(2);
  // Of two managers in a scene just one stays: the component on Second is gone.
  EXPECT_FALSE(Object("Second").Find<UISharedManager>());
  // Picture gives no index and gets Blue, the only entry in the list of materials.
  EXPECT_EQ(Find<Engine::Image>("Picture").Material->Name, "Blue");

  const auto& title = Find<Engine::Label>("Title");
  const auto& text = Find<Engine::Label>("Text");
  // Reads both labels anew at each call. Title has no FontReference and gets the first font. Text
  // asks for index 7 in a list of two, so it gets _fallbackFont, index 1, which is Thin.
  const auto fonts = [&] { return title.Font->Name + " " + text.Font->Name; };
  const auto greek = Engine::CreateAsset<Engine::Font>();
  greek->Name = "Greek";
  const auto mapping = Engine::CreateAsset<ExoticTextMeshFontMapping>();
  // The key is in lower case, yet it applies to the font named Heavy. Thin has no entry and keeps
  // its place.
  mapping->Mapping = {{"heavy", greek, {}}};
  EXPECT_EQ(fonts(), "Heavy Thin");
  service->RemapFonts(mapping);
  EXPECT_EQ(fonts(), "Greek Thin");
  // The outline has to survive the change of font: 0.5 is the width set in Text_Outline_Black.
  EXPECT_EQ(title.SharedFontMaterial->Get<float>("_OutlineWidth"), 0.5f);
  EXPECT_FALSE(text.SharedFontMaterial);  // none of its own: the text uses its font's
  // Without a mapping the labels return to their first fonts, so a remapping must not lose the
  // originals.
  service->RemapFonts({});
  EXPECT_EQ(fonts(), "Heavy Thin");
}

}  // namespace Quib
