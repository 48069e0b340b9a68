/*
 * Provides a sample expedition whose tollgates are computed from their id and a small table of
 * chapters.
 */
#include "app/gamebase/queries/ExpeditionQueries.h"

#include "app/common/StringUtil.h"

ExpeditionQueries ExpeditionQueries::sample() {
  ExpeditionQueries expedition;
  expedition.getCanOperation.answer(true);
  expedition.getExpeditionTollgateInfo = [](int id) -> std::optional<Tollgate> {
    struct Chapter {
      const char *name, *currency, *use;
    };
    static constexpr Chapter chapters[] = {{"芦汀古道", "青玉璧", "温养圣物，提升气血上限"},
                                           {"赤岩关", "赤焰晶", "淬炼圣物，提升外功攻击"},
                                           {"望月崖", "寒月魄", "唤醒圣物，提升内功防御"}};
    // Valid ids run from 1 to 21, three chapters of seven; others get no tollgate.
    if (id < 1 || id > std::ssize(chapters) * TOLLGATES_PER_CHAPTER) return std::nullopt;
    // Subtracting 1 keeps id 7 in the first chapter; id 8 starts the second, with reward 60. The
    // name shows the running id, which does not restart per chapter.
    const int unit = (id - 1) / TOLLGATES_PER_CHAPTER;
    return Tollgate{.name = formatText("%s 第%s关", chapters[unit].name, id),
                    .rewardUnit = unit,
                    .reward = 20 + 5 * id,
                    .currencyName = chapters[unit].currency,
                    .currencyDesc = chapters[unit].use};
  };
  return expedition;
}
