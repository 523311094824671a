#include "NodeTreeFile.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"

#include <QFileInfo>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>
#include <optional>

QString nodeTreePath(const QString &projectPath)
{
    const QFileInfo project(projectPath);
    return pathAsOnDisk(project.path() + '/' + project.completeBaseName() + ".xml");
}

bool isNodeTreeFile(const QString &path)
{
    QXmlStreamReader xml(contentOf(path).value_or(QByteArray()));
    return xml.readNextStartElement() && xml.name() == u"NODES";
}

QByteArray encodeNodeTree(const PipingNetwork &network)
{
    QByteArray bytes;
    // The writer drops characters that aren't allowed in XML. This does no harm to the elements' names: they are also
    // stored in the project file, and only read from there.
    QXmlStreamWriter xml(&bytes);
    xml.writeStartDocument();
    xml.writeStartElement("NODES");
    // The tag of each element encloses the tags of its children. These tags aren't closed yet: that of the last element
    // and those of all elements above it.
    std::vector<int> unclosed;
    for (const int root : network.roots) {
        for (const int place : network.subTree(root)) {
            const PipingUnit &unit = network.units[place];
            for (; !unclosed.empty() && unclosed.back() != unit.parent; unclosed.pop_back())
                xml.writeEndElement();
            xml.writeStartElement("NODE");
            xml.writeAttribute("Caption", unit.name);
            xml.writeAttribute("Key", unit.key);
            xml.writeAttribute("Tag", "");
            xml.writeAttribute("ParentKey", unclosed.empty() ? QString() : network.units[unit.parent].key);
            unclosed.push_back(place);
        }
    }
    xml.writeEndDocument();
    return bytes;
}

namespace {
struct Node {
    QString key, parentKey;
};
}

static std::optional<std::vector<Node>> readNodes(const QString &path)
{
    const std::optional<QByteArray> content = contentOf(path);
    if (!content)
        return {};
    std::vector<Node> nodes;
    QXmlStreamReader xml(*content);
    while (!xml.atEnd()) {
        if (xml.readNext() == QXmlStreamReader::StartElement && xml.name() == u"NODE") {
            const QXmlStreamAttributes attributes = xml.attributes();
            nodes.push_back({attributes.value("Key").toString(), attributes.value("ParentKey").toString()});
        }
    }
    return xml.hasError() ? std::nullopt : std::optional(nodes);
}

// Attaches each element to its parent in `nodes`, the content of the tree file. Returns whether the file is faultless:
// each node is an element of the network, each element occurs once and after its parent, and none lies too deep. An
// element that comes later in `nodes` is never used as a parent. So no element can get below itself.
static bool attachElementsAndCheckTree(PipingNetwork &network, const std::vector<Node> &nodes)
{
    constexpr int none = PipingNetwork::none, unread = 0;
    std::vector<int> levels(network.units.size(), unread); // the level of each element in the tree
    std::vector<bool> attached(network.units.size());
    bool faultless = true;
    for (const Node &node : nodes) {
        const int place = network.FindPipingUnitIndex(node.key), parent = network.FindPipingUnitIndex(node.parentKey);
        const bool occursTwice = place != none && levels[place] != unread;
        if (place == none || occursTwice) {
            faultless = false;
            continue;
        }
        const bool isRoot = node.parentKey.isEmpty();
        const bool hasValidParent =
            parent != none && levels[parent] != unread && levels[parent] < PipingNetwork::mostLevels;
        levels[place] = hasValidParent ? levels[parent] + 1 : 1; // 1: a root, or an element that becomes one at the end
        attached[place] = isRoot || hasValidParent;
        if (attached[place])
            network.attach(place, parent);
    }

    // The elements that the file lacks, or whose parent isn't valid, become roots behind the tree's own ones.
    for (int place = 0; place < int(network.units.size()); ++place) {
        if (!attached[place]) {
            network.attach(place, none);
            faultless = false;
        }
    }
    return faultless;
}

TreeFault readNodeTree(PipingNetwork &network, const QString &path)
{
    const std::optional<std::vector<Node>> nodes = readNodes(path);
    const bool faultless = attachElementsAndCheckTree(network, nodes.value_or(std::vector<Node>()));
    return !nodes ? TreeFault::Unreadable : faultless ? TreeFault::None : TreeFault::Mismatch;
}
