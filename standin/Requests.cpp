// What the back end answers, a line for each request.
#include "BackEnd.h"

void addRequests(BackEnd& backEnd) {
  using Question = BackEnd::Question;

  // Reports are only taken note of.
  for (const char* report : {"report_step", "report_bug", "package_log", "update_player"})
    backEnd.answer(report, [](const Question&) { return "{}"; });

  // No emergency: the client goes on as it is.
  backEnd.answer("start_check", [](const Question&) { return "-2"; });
}
