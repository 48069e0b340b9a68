// Rich text with a typewriter effect.
#pragma once

#include "app/gamebase/pvui/basic/richText/RichHtmlReader.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

namespace PVUI {

struct GradualLabelParams {
  double delay = 0;          // seconds before the first letter
  double speed = 0.1;        // seconds between two letters
  Callback<> callback = {};  // called when all is shown
  RichTextParams richTextParams = {};
};

class GradualLabel : public RichText {
 public:
  explicit GradualLabel(const GradualLabelParams& params);

  /// Restarts with this markup.
  void setContent(const Text& text);
  /// Shows all at once and calls the callback.
  void endAction();

 private:
  void reveal();
  void showNext();
  void stop();

  GradualLabelParams params_;
  std::string content_;
  std::string revealed_;  // the content with the line breaks that it will have in the end
  std::vector<MarkupTag> tags_;
  std::size_t shown_ = 0, tag_ = 0;  // bytes and tags that the reveal has passed
  bool pair_ = false;                // the last of those tags is still open
  pv::Timer timer_;
  std::shared_ptr<pv::Action> waiting_;
};
std::shared_ptr<GradualLabel> createGradualLabel(const GradualLabelParams& params = {});

}  // namespace PVUI
