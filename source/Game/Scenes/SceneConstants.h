#pragma once

namespace Quib {

// The scenes that the code knows by name.
struct SceneConstants {
  static constexpr const char* SCENE_BOOTSTRAP = "scene_bootstrap";
  static constexpr const char* SCENE_INITIALIZATION = "scene_initialization";
  static constexpr const char* SCENE_LOADING = "scene_loading";
  static constexpr const char* SCENE_UI = "scene_ui";
  static constexpr const char* SCENE_HOME = "scene_home_screen";
  static constexpr const char* SCENE_INTRO = "scene_intro";
  static constexpr const char* NEW_SCENE_VADOV_LIVE = "new_scene_vadov_live";
  static constexpr const char* SCENE_VADOV_RELOAD = "scene_vadov_reload";
  static constexpr const char* SCENE_UI_VADOV = "scene_ui_vadov";
  static constexpr const char* FOREST_BACKGROUND = "forest_background";
  static constexpr const char* SCENE_ALLIANCE_WARS = "scene_alliance_wars";
  static constexpr const char* SCENE_ALLIANCE_WARS_LOADER = "scene_alliance_wars_loader";
  static constexpr const char* SCENE_GIFT_GRAB_LOADER = "scene_gift_grab_loader";
  static constexpr const char* SCENE_AGE_SELECTION = "scene_age_selection";
  static constexpr const char* ENV_SELECTION = "env_selection";
  static constexpr const char* SCENE_PANDREL_OVERLAY = "PandrelOverlay";
  static constexpr const char* SCENE_FTUE_DEBUG_OVERLAY = "ftue_recovery_debugger";
};

}  // namespace Quib
