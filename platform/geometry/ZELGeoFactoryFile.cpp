/*
 * Saves a factory with everything in it and builds it again under the same tags. Write describes
 * each object as an entry, sorts the entries by kind and tag, and splits them into a compound of
 * shapes, a stream of object records and a stream of attributes. Read walks through the compound
 * and the records in step, so both must have the same order. Domains come before the bodies that
 * name them, and attributes come last because they may link to an object of any kind.
 */
#include "geometry/CheckedData.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELMathStream.h"
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <BinTools.hxx>
#include <Precision.hxx>
#include <Standard_Failure.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Compound.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Vertex.hxx>
#include <sstream>

// All objects are saved, also those that no body holds: attributes and recorded operators name them. One compound has a shape for
// each object, so that the kernel's own format keeps what they share.

namespace {

// Read accepts no other number in the header, so a changed layout needs a new one or a reader for
// both.
constexpr short kForm = 1;

// In the order in which the objects can be made again. Earlier files have circles as planar curves.
enum class Kind : short { Cell, Surface, Curve, PlanarCurve, Point, Domain, Body };

// Asked when writing and when reading: it decides whether four numbers follow the tag in a record.
bool HasLimits(Kind kind)
{
  return kind == Kind::Surface || kind == Kind::Curve || kind == Kind::PlanarCurve;
}

struct Entry
{
  Kind kind;
  ZELGeometry* object;
  TopoDS_Shape shape = {};                                 // its own, or a face, edge or vertex with nothing else; none for a body
  ZELSurLimits limits = {};                                // of surfaces and curves
};

// The kernel's format stores shapes, so bare geometry is wrapped: a surface in a face without
// wires, a curve in an edge without vertices, a point in a vertex. Make takes it out again.
Entry Describe(ZELGeometry* object)
{
  const BRep_Builder builder;
  if (const auto* const cell = dynamic_cast<ZELCell*>(object)) return {Kind::Cell, object, cell->GetShape()};
  if (const auto* const domain = dynamic_cast<ZELDomain*>(object)) return {Kind::Domain, object, domain->GetShape()};
  if (const auto* const surface = dynamic_cast<ZELSurface*>(object)) {
    TopoDS_Face face;
    builder.MakeFace(face, surface->GetSurface(), Precision::Confusion());
    return {Kind::Surface, object, face, surface->GetLimits()};
  }
  if (const auto* const curve = dynamic_cast<ZELCurve*>(object)) {
    TopoDS_Edge edge;
    builder.MakeEdge(edge, curve->GetCurve(), Precision::Confusion());
    // A curve has one parameter, which goes into u. Limits of 0 and 5 thus stand first and third
    // among the four numbers, and Make reads just these two.
    const ZELSurParam low{curve->GetLimits().GetLow()}, high{curve->GetLimits().GetHigh()};
    return {Kind::Curve, object, edge, {low, high}};
  }
  if (const auto* const point = dynamic_cast<ZELPoint*>(object)) {
    TopoDS_Vertex vertex;
    builder.MakeVertex(vertex, point->GetMathPoint(), Precision::Confusion());
    return {Kind::Point, object, vertex};
  }
  return {Kind::Body, object};
}

std::string WriteShape(const TopoDS_Shape& shape)
{
  std::ostringstream output;
  // Triangulations and normals are left out, so a mesh on a face is not saved.
  BinTools::Write(shape, output, false, false, BinTools_FormatVersion_CURRENT);
  return std::move(output).str();
}

TopoDS_Shape ReadShape(const std::string& data)
{
  std::istringstream input(data);
  TopoDS_Shape shape;
  BinTools::Read(shape, input);
  if (shape.IsNull()) ThrowDamagedGeometry();
  return shape;
}

// Data whose library is not loaded. It is written back as it came.
class UnknownAttribute : public ZELHVTAttribute
{
public:
  UnknownAttribute(std::string name, std::string content) : identifier(std::move(name)), data(std::move(content)) {}

  const ZELHVTAttrId* GetHVTAttrId() const override { return &own; }           // that of no other, so nothing replaces it
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override
  {
    return std::make_unique<UnknownAttribute>(identifier, data);
  }

  const std::string identifier, data;

private:
  // Its address is what counts: GetAttribute compares addresses, so several unknown attributes can
  // stay side by side on one object.
  const ZELHVTAttrId own = {};
};

}

class ZELGeoFactory::File
{
public:
  // Keeps a plain reference, so the caller's handle has to outlive this object.
  explicit File(const ZELGeoFactory_var& owner) : factory(*owner) {}

  std::string Write() const;
  void Read(const std::string& data);

private:
  void WriteObject(ZELMathStream&, const Entry&) const;
  void WriteAttributes(ZELMathStream&, const ZELGeometry&) const;

  void ReadObject(ZELMathStream&, TopoDS_Iterator& shape);
  void Make(Kind, const TopoDS_Shape&, const ZELSurLimits&);
  void ReadDomains(ZELMathStream&, ZELBody&);
  void ReadAttribute(ZELMathStream&);
  void KeepGeometryOfCells();

  ZELGeoFactory& factory;
};

std::string ZELGeoFactory::File::Write() const
{
  std::vector<Entry> entries;
  for (const auto& [tag, object] : factory.objects) entries.push_back(Describe(object));
  // Bodies have no shape either but must stay. A body may still name the tag of a domain dropped
  // here, and ReadDomains then finds null for it.
  std::erase_if(entries, [](const Entry& entry) { return entry.shape.IsNull() && entry.kind != Kind::Body; });   // empty domains
  // The kind comes first so that what a record refers to exists when it is read; the tag then
  // gives an order that the hash table lacks.
  std::ranges::sort(entries, {}, [](const Entry& entry) { return std::pair(entry.kind, entry.object->GetPersistentTag()); });

  TopoDS_Compound shapes;
  const BRep_Builder builder;
  builder.MakeCompound(shapes);
  ZELMathStream objects, attributes, all;
  for (const Entry& entry : entries) {
    // Exactly the entries that are no bodies have a place in the compound; ReadObject steps on by
    // the same rule.
    if (!entry.shape.IsNull()) builder.Add(shapes, entry.shape);
    WriteObject(objects, entry);
    WriteAttributes(attributes, *entry.object);
  }
  all.OpenWriteStreamHeader(kForm);
  // Saved apart from the objects, since the last tag may belong to one that is deleted. Its number
  // must not be given out again.
  all.WriteULong(factory.lastTag);
  all.WriteString(WriteShape(shapes));
  all.WriteString(objects.GetData());
  all.WriteString(attributes.GetData());
  all.CloseWriteStreamHeader();
  return all.GetData();
}

void ZELGeoFactory::File::WriteObject(ZELMathStream& stream, const Entry& entry) const
{
  // The number itself goes into the file, so the order of the values in Kind is part of the
  // format.
  stream.WriteShort(static_cast<short>(entry.kind));
  stream.WriteULong(entry.object->GetPersistentTag());
  if (HasLimits(entry.kind)) {
    const auto [low, high] = std::pair(entry.limits.GetLow(), entry.limits.GetHigh());
    for (const double limit : {low.u, low.v, high.u, high.v}) stream.WriteDouble(limit);
  }
  if (const auto* const body = dynamic_cast<const ZELBody*>(entry.object)) {
    const auto isThis = [&](const auto& listed) { return listed.Get() == body; };
    // A body that was taken out can still be in the table of objects. It is saved too, and this
    // flag keeps it from coming back into the list.
    stream.WriteBoolean(std::ranges::any_of(factory.bodies, isThis));
    stream.WriteULong(body->GetNumberOfDomains());
    for (const auto& domain : body->domains) stream.WriteULong(domain->GetPersistentTag());
  }
}

void ZELGeoFactory::File::WriteAttributes(ZELMathStream& stream, const ZELGeometry& object) const
{
  for (const auto& attribute : object.attributes) {
    const auto* const unknown = dynamic_cast<const UnknownAttribute*>(attribute.get());
    const auto* const streamed = dynamic_cast<const ZELHVTStreamAttribute*>(attribute.get());
    // Other attributes have no way to write their data and are not saved.
    if (!unknown && !streamed) continue;
    ZELHVTStream data(factory);
    if (streamed) streamed->Stream(data);
    stream.WriteULong(object.GetPersistentTag());
    // The own identifier of an unknown attribute was never registered and has no name, so the name
    // that came with the data is used.
    stream.WriteString(unknown ? unknown->identifier : streamed->GetHVTAttrId()->GetIdentifier());
    stream.WriteString(unknown ? unknown->data : data.GetData());
  }
}

void ZELGeoFactory::File::Read(const std::string& data)
{
  ZELMathStream all(data);
  if (all.OpenReadStreamHeader() != kForm) ThrowDamagedGeometry();
  unsigned long lastTag = 0;
  std::string shapes, objects, attributes;
  all.ReadULong(lastTag);
  all.ReadString(shapes);
  all.ReadString(objects);
  all.ReadString(attributes);

  // The iterator walks through the compound's own list, so the compound has to stay alive until
  // the records are read.
  const TopoDS_Shape compound = ReadShape(shapes);
  TopoDS_Iterator shape(compound);
  for (ZELMathStream stream(objects); !stream.IsAtEnd();) ReadObject(stream, shape);
  // Each record has set the counter to its own tag, and the last record need not have the highest.
  // New objects now continue after the saved count.
  factory.lastTag = lastTag;
  KeepGeometryOfCells();
  for (ZELMathStream stream(attributes); !stream.IsAtEnd();) ReadAttribute(stream);
}

void ZELGeoFactory::File::ReadObject(ZELMathStream& stream, TopoDS_Iterator& shape)
{
  short number = -1;
  unsigned long tag = 0;
  stream.ReadShort(number);
  stream.ReadULong(tag);
  const Kind kind = static_cast<Kind>(number);
  // A body takes no shape, so the compound may be used up by then; for other kinds a missing shape
  // means that the parts do not fit together.
  if (stream.HasFailed() || (kind != Kind::Body && !shape.More())) ThrowDamagedGeometry();

  ZELSurParam low, high;
  if (HasLimits(kind)) {
    for (double* const limit : {&low.u, &low.v, &high.u, &high.v}) stream.ReadDouble(*limit);
  }
  // For tag 17 the counter becomes 16, and Make counts up before it assigns. This works as long as
  // the record's own object is the first one made.
  factory.lastTag = tag - 1;                               // the object that is made next gets the tag
  if (kind == Kind::Body) ReadDomains(stream, *factory.Make<ZELBody>());
  else {
    Make(kind, shape.Value(), {low, high});
    shape.Next();
  }
}

// Uses the same lookups as the operators, so the class of a surface or curve follows from its
// geometry. That is why curves and planar curves can share a branch: a circle becomes a ZELPCircle
// under either number.
void ZELGeoFactory::File::Make(Kind kind, const TopoDS_Shape& shape, const ZELSurLimits& limits)
{
  // BRep_Tool::Curve has to return a range, but the limits come from the record.
  double start = 0, end = 0;
  switch (kind) {
    case Kind::Cell: factory.FindCell(shape); break;
    case Kind::Surface: factory.GetSurface(BRep_Tool::Surface(TopoDS::Face(shape)))->SetLimits(limits); break;
    case Kind::Curve:
    case Kind::PlanarCurve:
      factory.GetCurve(BRep_Tool::Curve(TopoDS::Edge(shape), start, end))->SetLimits({limits.GetLow().u, limits.GetHigh().u});
      break;
    case Kind::Point: factory.CreateCartesianPoint(BRep_Tool::Pnt(TopoDS::Vertex(shape))); break;
    case Kind::Domain: factory.GetDomain(shape); break;
    default: ThrowDamagedGeometry();
  }
}

void ZELGeoFactory::File::ReadDomains(ZELMathStream& stream, ZELBody& body)
{
  bool isListed = false;
  unsigned long count = 0;
  stream.ReadBoolean(isListed);
  stream.ReadULong(count);
  // Stops at a failed read, so a count that is too high does not run on past the end of the data.
  for (; count > 0 && !stream.HasFailed(); --count) {
    unsigned long tag = 0;
    stream.ReadULong(tag);
    body.AddDomain(ZELDomain_var(factory.GetObjectFromTag(tag)));              // null for one that was empty
  }
  // Bodies are read in the order of their tags, so the newest is again last in the list. One that
  // is not listed has no keeper from here and may go at the next purge.
  if (isListed) factory.bodies.emplace_back(&body);
}

void ZELGeoFactory::File::ReadAttribute(ZELMathStream& stream)
{
  unsigned long tag = 0;
  std::string identifier, data;
  stream.ReadULong(tag);
  stream.ReadString(identifier);
  stream.ReadString(data);
  const ZELGeometry_var object = factory.GetObjectFromTag(tag);
  // Attributes are read after the objects, so a tag without an object cannot be one that is still
  // to come.
  if (!object) ThrowDamagedGeometry();

  const ZELHVTAttributeDef* const definition = ZELHVTAttrId::Find(identifier);
  std::unique_ptr<ZELHVTAttribute> attribute(definition && definition->creator ? definition->creator() : nullptr);
  // Without a definition or a creator there is no attribute to fill, and the data is kept as it is
  // under its name.
  if (auto* const streamed = dynamic_cast<ZELHVTStreamAttribute*>(attribute.get())) {
    // The stream carries the factory, because links are stored as tags and have to be looked up
    // there.
    ZELHVTStream content(factory, data);
    streamed->UnStream(content);
  }
  else attribute = std::make_unique<UnknownAttribute>(identifier, data);
  // Put on the object after its data is read, so that PutAttribute sees the links and can drop one
  // to the object itself.
  object->PutAttribute(attribute.release());
}

// Only objects that were asked for exist; cells keep those that they lie on.
void ZELGeoFactory::File::KeepGeometryOfCells()
{
  double start = 0, end = 0;
  for (const auto& [tag, object] : factory.objects) {
    if (const auto* const face = dynamic_cast<const ZELFace*>(object)) {
      // Looking into the table first means that GetSurface finds an object and makes none. A new
      // one would go into the very table that this loop runs through.
      if (factory.parts.Find(BRep_Tool::Surface(TopoDS::Face(face->GetShape())).get())) face->GetSurface();
    }
    else if (const auto* const edge = dynamic_cast<const ZELEdge*>(object)) {
      if (factory.parts.Find(BRep_Tool::Curve(TopoDS::Edge(edge->GetShape()), start, end).get())) edge->GetCurve();
    }
  }
}

void ZELGeoFactory::Save(std::ostream& output) const
{
  WriteChecked(output, File(ZELGeoFactory_var(this)).Write());
}

ZELGeoFactory_var ZELGeoFactory::Load(std::istream& input)
{
  const ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  try {
    File(factory).Read(ReadChecked(input));
  }
  catch (const Standard_Failure&) {
    ThrowDamagedGeometry();
  }
  return factory;
}
