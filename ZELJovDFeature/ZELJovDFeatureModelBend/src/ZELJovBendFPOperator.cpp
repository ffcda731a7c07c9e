/*
 * Supplies the shared bend operator with flat walls, their skin and the cutting edges, and keeps
 * the folded bodies beside them for finding the material side. Each input has to pass through
 * three places that must stay in step: the declaration of input bodies, the writing of a record
 * and its reading. The extern functions make an operator from constructor arguments alone or fill
 * one from a stream.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendFPOperator.h"

ZELJovBendFPOperator::ZELJovBendFPOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) :
  ZELJovBendFPOperator(factory, topData, nullptr, nullptr, 0, nullptr, nullptr, nullptr, {}, nullptr) {}

ZELJovBendFPOperator::ZELJovBendFPOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> walls,
                                           ZELIn<ZELBody> strip, const double& thickness, ZELIn<ZELBody> foldedBend,
                                           ZELIn<ZELBody> foldedPart, ZELIn<ZELBody> ofWalls, const ZELListPtrZELSmCuttingEdge& edges,
                                           ZELIn<ZELBody> others) :
  ZELJovBendVolumeOperator(factory, topData, walls, strip, thickness), skin(ofWalls.Get()), notModified(others.Get()),
  shapeBodyFD(foldedBend.Get()), bodyFD(foldedPart.Get()), cuttingEdges(edges)
{
  // Dump calls through each pointer in this list, so nulls passed to the constructor are dropped
  // first.
  cuttingEdges.RemoveNulls();
  SetOperatorId("ZELJovBendFPOperator");
}

HRESULT ZELJovBendFPOperator::GetBodiesIN(Walls& walls)
{
  // Only these three bodies are required here. The unmodified body and the folded pair may be null
  // without making this step fail.
  if (!GetBody3D() || !GetShapeBody() || !skin) return E_FAIL;
  walls.part = GetBody3D();
  walls.skins = skin;
  walls.edges = cuttingEdges;
  return S_OK;
}

void ZELJovBendFPOperator::RequireDefinitionOfInputAndOutputObjects()
{
  // Declares the four bodies that this class adds; the base call then adds its own.
  for (const ZELBody_var& body : {skin, notModified, bodyFD, shapeBodyFD}) AddInputBody(body);
  ZELJovBendVolumeOperator::RequireDefinitionOfInputAndOutputObjects();
}

void ZELJovBendFPOperator::Dump(ZELHVTOutput& output)
{
  ZELJovBendVolumeOperator::Dump(output);
  output << "Cutting Edges \n";
  for (const ZELSmCuttingEdge* const edge : cuttingEdges) output << edge->GetEdge()->GetPersistentTag() << ' ' << edge->GetSide() << '\n';
}

void ZELJovBendFPOperator::WriteInputValues(ZELHVTStream& stream)
{
  ZELJovBendVolumeOperator::WriteInputValues(stream);
  // A record holds no names, only a sequence: base values, these four bodies, then the edges.
  // ReadInputValues must take them in the same order, which differs from the order of declaration
  // above.
  for (const ZELBody_var& body : {skin, notModified, shapeBodyFD, bodyFD}) stream.StreamGeometry(body);
  Stream(stream, cuttingEdges);
}

void ZELJovBendFPOperator::ReadInputValues(ZELHVTStream& stream, short version)
{
  ZELJovBendVolumeOperator::ReadInputValues(stream, version);
  for (ZELBody_var* const body : {&skin, &notModified, &shapeBodyFD, &bodyFD}) *body = ZELBody_var(stream.UnStreamGeometry());
  cuttingEdges.RemoveAll();
  UnStream(stream, cuttingEdges);
  // The list holds plain pointers, so readEdges takes ownership of the records just read. On a
  // second read the list has already dropped the earlier records when this destroys them.
  readEdges.clear();
  for (ZELSmCuttingEdge* const edge : cuttingEdges) readEdges.emplace_back(edge);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovBendFPOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovBendFPOperator(factory, topData);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovBendFPOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadBendOperator<ZELJovBendFPOperator>(stream, version);
}
