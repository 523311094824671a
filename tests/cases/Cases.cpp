/*
 * Runs the cases of a JSON file and turns each into an outcome with its first wrong result. The
 * function named in a case picks the runner, and runners that serve several names tell them apart
 * themselves. An error while a case runs becomes the text of its outcome, so the other cases still
 * run. A file that cannot be opened or has no cases throws instead.
 */
#include "Cases.h"

#include "Comparison.h"
#include "core/base/RuntimeError.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <map>

static const std::map<QString, QJsonObject (*)(const Case &)> runners = {
    {"CACalculateCommand_Click", runBoreholeCase},
    {"CATimeDataCommand_Click", runBoreholeCase},
    {"CATimeDataHourlyCommand_Click", runBoreholeCase},
    {"cmdCalculate_Click", runPipingCase},
    {"TCImportCommand_Click", runConductivityCase},
    {"RecalculateAll", runFinanceCase},
    {"btnFinanceImport_Click", runFinanceCase},
};

static QString differenceOf(const QJsonValue &json, const QDir &folder)
{
    const Case example{json["function"].toString(), json["in"].toObject(), json["out"].toObject(), folder};
    const auto runner = runners.find(example.function);
    if (runner == runners.end())
        return "unknown function \"" + example.function + '"';
    // An empty expectation would agree with any result, so it counts as a failure.
    if (example.out.isEmpty())
        return "nothing to compare with";
    try {
        // A case without a tolerance of its own gets 1e-5, which allows a difference of 0.001 for
        // an expected 100.
        return firstDifference(example.out, runner->second(example), json["tolerance"].toDouble(1e-5));
    } catch (...) {
        return currentError().message();
    }
}

std::vector<CaseOutcome> runCases(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        throw RuntimeError(RuntimeError::FileNotFound, path);
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(file.readAll(), &error);
    const QJsonArray cases = document["cases"].toArray();
    // Also true if the text is not valid JSON. The document is null then, and the message comes
    // from the parser.
    if (cases.isEmpty())
        throw RuntimeError::withMessage(RuntimeError::InvalidCall,
                                        path + ": " + (document.isNull() ? error.errorString() : "no cases"));

    std::vector<CaseOutcome> outcomes;
    for (const QJsonValue &example : cases)
        outcomes.push_back({example["id"].toString(), differenceOf(example, QFileInfo(path).dir())});
    return outcomes;
}
