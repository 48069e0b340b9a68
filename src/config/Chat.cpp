/*
 * Loads the chat table, with its rules for advertisements both single and in groups, and hands out
 * one shared read-only record.
 */
#include "config/Chat.h"

#include "config/Table.h"

static void readFields(config::Fields& field, ChatTable::AdRule& rule) {
  field("reg", rule.reg);
  field("point", rule.point);
}

static void readFields(config::Fields& field, ChatTable& table) {
  field("ads", table.ads);
  field("adGroups", table.adGroups);
  field("crossDesc", table.crossDesc);
}

const ChatTable& chatTable() { return config::record<ChatTable>(); }
