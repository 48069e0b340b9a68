// The kinds of components, each a group of pictures: `ResManager::getUIRes(UIType::BUTTON, "btn_blue")`.
#pragma once

namespace UIType {

// The values here are groups for `getUIRes`; the picture's own name is the second argument, as
// "btn_blue" is for this one.
inline constexpr const char* BUTTON = "button";
inline constexpr const char* WINDOW = "window";
// Same text as `ResType::TITLE`, so passing one constant for the other compiles and differs only
// in the getter used. `TOOLTIP` is another such pair.
inline constexpr const char* TITLE = "title";
inline constexpr const char* TAB_BAR = "tabBar";
inline constexpr const char* CHECK_BOX = "checkBox";
inline constexpr const char* RADIO_BUTTON = "radioButton";
inline constexpr const char* PROGRESS_BAR = "progressBar";
inline constexpr const char* SLIDER = "slider";
inline constexpr const char* TEXT_INPUT = "textInput";
inline constexpr const char* PAGE_VIEW = "pageView";
inline constexpr const char* JOYSTICK = "joystick";
inline constexpr const char* ACCORDION = "accordion";
inline constexpr const char* KEYPAD = "keypad";
inline constexpr const char* NUMERIC_INPUT = "numericInput";
inline constexpr const char* DOWNCOUNTER = "downcounter";
inline constexpr const char* TOOLTIP = "tooltip";
// Starts with a capital, unlike "numberLabel" below.
inline constexpr const char* ART_LABEL = "ArtLabel";
inline constexpr const char* PARTICLE = "particle";
inline constexpr const char* NUMBERLABEL = "numberLabel";
inline constexpr const char* PICKERVIEW = "pickerView";
inline constexpr const char* SCROLLBAR = "scrollBar";
inline constexpr const char* IMAGE = "image";
inline constexpr const char* SWITCH = "switch";
// All lower case although it joins two words, unlike "checkBox" or "pageView".
inline constexpr const char* SMALL_COMPONENT = "smallcomponent";

}  // namespace UIType
