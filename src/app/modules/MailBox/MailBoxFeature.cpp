/*
 * Registers the mailbox's controller and proxy under the id by which the controller fetches that
 * proxy.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/MailBox/MailBoxController.h"

FEATURE(MailBox) {
  feature.controller<MailBoxController>(ModuleType::MAILBOX);
  feature.proxy<MailBoxProxy>(ModuleType::MAILBOX);
}
