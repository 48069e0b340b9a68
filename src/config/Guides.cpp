/*
 * Reads the guides with their nested conditions and steps, and lists the rows for callers to go
 * through.
 */
#include "config/Guides.h"

#include "config/Table.h"

static void readFields(config::Fields& field, GuideRow::Condition& condition) {
  constexpr int OPEN_VIEW = 4;
  field("type", condition.type);
  // The same key holds a text or a number depending on the type, so the type has to be read before
  // it.
  if (condition.type == OPEN_VIEW)
    field("id", condition.view);
  else
    field("id", condition.id);
}

static void readFields(config::Fields& field, GuideStep& step) {
  // For the sides of the hole, whose range starts at 0 because a negative size has no meaning.
  constexpr pv::Range side{0, 4096};
  field("delay", step.delay, pv::Limit::seconds);
  field("isPop", step.isPop);
  field("guideType", step.guideType);
  field("posX", step.posX, pv::Limit::number);
  field("posY", step.posY, pv::Limit::number);
  field("width", step.width, side);
  field("height", step.height, side);
  field("item", step.item);
  field("skip", step.skip);
  field("lastTime", step.lastTime, pv::Limit::seconds);
  field("endClose", step.endClose);
  field("word", step.word);
  field("wordX", step.wordX, pv::Limit::number);
  field("wordY", step.wordY, pv::Limit::number);
  field("direction", step.direction);
  field("model", step.model);
  field("sound", step.sound);
}

static void readFields(config::Fields& field, GuideRow& row) {
  field("id", row.id);
  field("cond", row.cond);
  field("steps", row.steps);
}

std::vector<const GuideRow*> guideConfig::getGuides() {
  std::vector<const GuideRow*> guides;
  // These point into the table, whose rows are not copied, so the list is of use only while the
  // table stays loaded.
  for (const GuideRow& guide : config::table<GuideRow>()) guides.push_back(&guide);
  return guides;
}
