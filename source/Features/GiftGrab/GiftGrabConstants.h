#pragma once

namespace Quib {

// Keys of texts and names of animator states in the game of the hidden gifts.
struct GiftGrabConstants {
  using Text = const char*;

  // ---- Keys of texts

  static constexpr Text GIFT_GRAB_EVENT_CARD_TITLE = "featureNameLocKey";
  static constexpr Text GIFT_GRAB_EVENT_CARD_DESC_FALLBACK = "featureShortDescLocKey";
  static constexpr Text BUST_POPUP_TITLE = "gift_grab_bust_popup_title";
  static constexpr Text BUST_POPUP_MESSAGE = "gift_grab_bust_popup_description";
  static constexpr Text BUST_POPUP_BTN_YES = "gift_grab_bust_popup_btn_yes";
  static constexpr Text BUST_POPUP_BTN_NO = "gift_grab_bust_popup_btn_no";
  static constexpr Text EXIT_POPUP_TITLE = "gift_grab_exit_popup_title";
  static constexpr Text EXIT_POPUP_MESSAGE = "gift_grab_exit_popup_message";
  static constexpr Text EXIT_POPUP_STAY_BUTTON = "gift_grab_exit_popup_stay_button";
  static constexpr Text EXIT_POPUP_LEAVE_BUTTON = "gift_grab_exit_popup_leave_button";
  static constexpr Text RECOVER_POPUP_TITLE = "gift_grab_recover_popup_title";
  static constexpr Text RECOVER_POPUP_MESSAGE = "gift_grab_recover_popup_message";
  static constexpr Text RECOVER_POPUP_CONFIRM = "bt_confirm";
  static constexpr Text RECOVER_POPUP_CANCEL = "bt_cancel";
  static constexpr Text PLAY_POPUP_TITLE = "gift_grab_play_popup_title";
  static constexpr Text PLAY_POPUP_MESSAGE = "gift_grab_play_popup_message";
  static constexpr Text PLAY_POPUP_CONFIRM_BUTTON = "gift_grab_play_popup_btn_confirm";
  static constexpr Text PLAY_POPUP_CANCEL_BUTTON = "gift_grab_play_popup_btn_cancel";
  static constexpr Text EXCEEDED_PLAYS_POPUP_TITLE = "gift_grab_exceeded_plays_popup_title";
  static constexpr Text EXCEEDED_PLAYS_POPUP_MESSAGE = "gift_grab_exceeded_plays_popup_description";
  static constexpr Text EXCEEDED_PLAYS_POPUP_BTN_CONFIRMATION = "gift_grab_exceeded_plays_popup_btn_confirmation";
  static constexpr Text MORE_STAGES_TO = "gift_grab_more_stages_to";
  static constexpr Text NEXT_STAGE = "gift_grab_next_stage";

  // ---- Texts that the rules may name, and what stands for them where they don't

  static constexpr Text GIFT_GRAB_CARD_DESCRIPTION_ASSET_MAP_KEY = "GIFT_GRAB_CARD_DESCRIPTION";
  static constexpr Text GIFT_GRAB_INFO_POPUP_TITLE_ASSET_MAP_KEY = "GIFT_GRAB_INFO_POPUP_TITLE";
  static constexpr Text GIFT_GRAB_INFO_POPUP_DESCRIPTION_ASSET_MAP_KEY = "GIFT_GRAB_INFO_POPUP_DESCRIPTION";
  static constexpr Text GIFT_GRAB_INFO_POPUP_TITLE_FALLBACK = "gift_grab_intro_popup_title";
  static constexpr Text GIFT_GRAB_INFO_POPUP_DESCRIPTION_FALLBACK = "gift_grab_intro_popup_desc";

  // ---- The pace of the game

  static constexpr float AUTOPLAY_TIMESCALE = 2;
  static constexpr float GIFT_GRAB_TIMESCALE = 1;

  // ---- What the animator of a card knows

  static constexpr Text CARD_WAIT_ANIM_TRIGGER = "wait";  // the card is not on the table
  static constexpr Text CARD_IDLE_ANIM_TRIGGER = "idle";
  static constexpr Text CARD_CLICKED_ANIM_TRIGGER = "clicked";
  static constexpr Text CARD_TURN_ANIM_TRIGGER = "unselected_reveal";
  static constexpr Text CARD_DEAL_ANIM_TRIGGER = "dealing";
  static constexpr Text CARD_LEAVE_ANIM_TRIGGER = "leaving";
  static constexpr Text CARD_REVEAL_ANIM_TRIGGER = "reveal";
  static constexpr Text CARD_SKIP_ANIM_TRIGGER = "skip";
  static constexpr Text CARD_REVEAL_TYPE_ANIM_TRIGGER = "prize";  // an EStageType
};

}  // namespace Quib
