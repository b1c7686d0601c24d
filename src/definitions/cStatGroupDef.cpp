/*
 * Reads a group's id and reduces its list of statistic objects to their "StatId" texts, in the
 * same order.
 */
#include "cStatGroupDef.h"
#include "cRecordReader.h"
#include "json.h"

cStatGroupDef::cStatGroupDef(const cJson& object) {
    std::vector<cJson> statistics;
    cRecordReader(object, "cStatGroupDef").Need("DefId", DefId).Need("Stats", statistics);
    for (const cJson& statistic : statistics) Stats.push_back(asText(member(statistic, "StatId")));
}
