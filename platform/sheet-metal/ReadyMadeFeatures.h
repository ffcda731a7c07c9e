/*
 * Declares factories for ready-made sheet-metal features, the build they share, and the interfaces
 * through which other code talks to them. A factory is bound to its input and container when
 * constructed; its public creation method then forwards to a protected one that instantiates the
 * start-up and links the input. Jogs need two calls in order, since the second works on the jog
 * that the first has kept. The interface methods have default bodies that report E_NOTIMPL or 0,
 * so an adapter overrides just what its feature supports.
 */
#pragma once
#include "document/ZELIBuild.h"
#include "sheet-metal/FeatureFactory.h"

ZEL_DECLARE(ZELISHMHole)
ZEL_DECLARE(ZELISHMOrderProcess)
ZEL_DECLARE(ZELISmClosedCorner)
ZEL_DECLARE(ZELISmFoldUnfold)
ZEL_DECLARE(ZELISmJog)
ZEL_DECLARE(ZELISmPunch)
ZEL_DECLARE(ZELISmStamp)
ZEL_DECLARE(ZELISmStampFactory)

// Features that keep their place in the part and leave its body as it is: closed corners, jogs, reliefs of several corners,
// flanges, unfolded faces, stamps. Their build stores nothing, and reports that once.
class ZEL_EXPORT ZELSmTransparentBuild : public virtual ZELIBuild
{
public:
  HRESULT Build() override;
};

// These five add nothing; each gives the same build a class name of its own.
class ZELSmFlangeFDBuildAdaptor : public ZELSmTransparentBuild {};
class ZELSmFlangeFPBuildAdaptor : public ZELSmTransparentBuild {};
class ZELSmFoldUnfoldBuildImpl : public ZELSmTransparentBuild {};
class ZELSmFoldUnfoldExtensionFDBuildImpl : public ZELSmTransparentBuild {};
class ZELSmFoldUnfoldExtensionFPBuildImpl : public ZELSmTransparentBuild {};

// Makes such a feature for an input feature.
class ZEL_EXPORT ZELSmReadyMadeFactory : public ZELSHM_ForAllFactory
{
public:
  // The extensions may be left out, as the unfold stamp, face removal and protected area factories
  // do.
  ZELSmReadyMadeFactory(const ZELISpecObject_var& input, const ZELIContainer_var&, const ZELUnicodeString& catalogue,
                        const ZELUnicodeString& startUp, const ZELUnicodeString& flatExtension = {},
                        const ZELUnicodeString& foldedExtension = {});

  ZELIContainer_var GetContainer() const { return container; }
  ZELISpecObject_var GetPart() const;

protected:
  // Protected, so that callers go through the named methods of the derived factories, which
  // forward here.
  HRESULT Create(ZELISpecObject_var& feature);

  // Both are const: one factory serves one input and one container for its whole life.
  const ZELISpecObject_var input;
  const ZELIContainer_var container;

private:
  const ZELUnicodeString catalogue, startUp, flatExtension, foldedExtension;
};

class ZEL_EXPORT ZELSmClosedCornerFactory : public ZELSmReadyMadeFactory
{
public:
  using ZELSmReadyMadeFactory::ZELSmReadyMadeFactory;
  HRESULT CreateClosedCorner(ZELISpecObject_var& corner) { return Create(corner); }
};

class ZEL_EXPORT ZELSmMultiCornerReliefFactory : public ZELSmReadyMadeFactory
{
public:
  using ZELSmReadyMadeFactory::ZELSmReadyMadeFactory;
  HRESULT CreateMultiCornerRelief(ZELISpecObject_var& relief) { return Create(relief); }
};

class ZEL_EXPORT ZELSmFoldUnfoldFactory : public ZELSmReadyMadeFactory
{
public:
  using ZELSmReadyMadeFactory::ZELSmReadyMadeFactory;
  // Links the input as well, so CreateFoldUnfoldSpecs has nothing left to do and simply succeeds.
  HRESULT Instanciate(ZELISpecObject_var& unfold) { return Create(unfold); }
  HRESULT CreateFoldUnfoldSpecs() { return S_OK; }
};

class ZEL_EXPORT ZELSmJogFactory : public ZELSmReadyMadeFactory
{
public:
  using ZELSmReadyMadeFactory::ZELSmReadyMadeFactory;
  // Must come before CreateJogSpecs, which otherwise finds no jog and returns E_FAIL.
  HRESULT CreateJog(ZELISpecObject_var& created);
  HRESULT CreateJogSpecs();                                // its ends and its type

  ZELISpecObject_var GetJog() const { return jog; }

protected:
  // Called by CreateJogSpecs before the type is set. An override can reach the new jog through
  // GetJog; a failure it returns stops the rest. The default sets no ends and succeeds.
  virtual HRESULT CreateJogExtremities() { return S_OK; }

private:
  // Null until CreateJog has run; a second CreateJog replaces it.
  ZELISpecObject_var jog;
};

// The flange says itself what it is made from.
class ZEL_EXPORT ZELSmFlangeFactory : public ZELSHM_ForAllFactory
{
public:
  ZELSmFlangeFactory(const ZELISpecObject_var& feature, const ZELIContainer_var& features) : input(feature), container(features) {}
  HRESULT CreatePredefinedFlange(ZELISpecObject_var& flange);

protected:
  // Derived factories make the flange here and leave it in the argument. CreatePredefinedFlange
  // looks only at that object, then links the input itself, so an override need not do so.
  virtual HRESULT InstanciatePredefinedFlange(ZELISpecObject_var&) { return E_FAIL; }

  const ZELISpecObject_var input;
  const ZELIContainer_var container;
};

class ZEL_EXPORT ZELJovUnfoldStampFactory : public ZELSmReadyMadeFactory
{
public:
  // Catalogue and start-up are fixed by the constructor, unlike in the factories above that
  // inherit theirs and leave both to the caller.
  ZELJovUnfoldStampFactory(const ZELISpecObject_var& input, const ZELIContainer_var&);
  HRESULT CreateUnfoldStamp(ZELISpecObject_var& unfold) { return Create(unfold); }
};

class ZEL_EXPORT ZELJovRemoveFaceFactory : public ZELSmReadyMadeFactory
{
public:
  ZELJovRemoveFaceFactory(const ZELISpecObject_var& input, const ZELIContainer_var&);
  HRESULT CreateRemoveFace(ZELISpecObject_var& removal) { return Create(removal); }
};

class ZEL_EXPORT ZELJovProtectedAreaFactory : public ZELSmReadyMadeFactory
{
public:
  // Takes a container only, so the inherited `input` stays null.
  explicit ZELJovProtectedAreaFactory(const ZELIContainer_var&);
  HRESULT CreateJovProtectedArea(ZELISpecObject_var& area) { return Create(area); }
};

// Their own interfaces.
class ZEL_EXPORT ZELISmClosedCorner : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELISmClosedCorner) };
// Adds nothing to the interface, which itself has no methods of its own beyond what the macro
// declares.
class ZELSmClosedCornerAdaptor : public virtual ZELISmClosedCorner {};

class ZEL_EXPORT ZELISmFoldUnfold : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELISmFoldUnfold) };
class ZELSmUnfoldRemoveFaceAdptImpl : public virtual ZELISmFoldUnfold {};

// A mode is a plain int, which is why CreateJogType can write it directly as an integer attribute.
struct ZELSHMJogDefine
{
  using JogMode = int;
};

class ZEL_EXPORT ZELISmJog : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmJog)
public:
  // CreateJogSpecs returns this result unchanged, so a jog whose class does not override it ends
  // there with E_NOTIMPL, which counts as a failure.
  virtual HRESULT CreateDefaultJogType() { return E_NOTIMPL; }
  virtual HRESULT SetExtremities(const ZELListValZELISpecObject_var&) { return E_NOTIMPL; }
};

// Stores ends and type in the attributes of the jog. The choice of a default type is left to
// derived classes, which can write it with CreateJogType.
class ZEL_EXPORT ZELSmJogAdaptor : public virtual ZELISmJog
{
public:
  HRESULT SetExtremities(const ZELListValZELISpecObject_var&) override;

protected:
  HRESULT CreateJogType(ZELSHMJogDefine::JogMode);
};

// Stamps and holes take a standard from the part's tables. The kinds of stamps are those of `ZELSmGetStampKinds`.
class ZEL_EXPORT ZELISmStampFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmStampFactory)
public:
  // The input also decides where the stamp goes, since there is no container argument.
  virtual HRESULT CreateStamp(const ZELISpecObject_var& input, int& kind, ZELISpecObject_var& stamp) { return E_NOTIMPL; }
  virtual HRESULT CreateStampWithReference(const ZELISpecObject_var& input, int& kind,
                                           ZELISpecObject_var& stamp) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmStamp : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmStamp)
public:
  // Gives the interface that knows the kind; the stamp interface itself has no access to it.
  virtual HRESULT GetPunch(ZELISmPunch_var&) { return E_NOTIMPL; }
  virtual HRESULT SetStandard(const ZELUnicodeString&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmPunch : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmPunch)
public:
  // The 0 stands for a class that does not override this, so it cannot be told from a stored kind
  // of 0.
  virtual int GetKind() { return 0; }
};

class ZEL_EXPORT ZELISHMHole : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMHole)
public:
  virtual int GetKind() { return 0; }
  virtual HRESULT SetStandard(const ZELUnicodeString&) { return E_NOTIMPL; }
};

// Lists the features of a part in the order in which they are made.
class ZEL_EXPORT ZELISHMOrderProcess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMOrderProcess)
public:
  // An implementation reports failure when there is no tool, so callers check the status before
  // they use `tool`.
  virtual HRESULT GetToolSpec(ZELISpecObject_var& tool) { return E_NOTIMPL; }            // whose children they are
};

class ZEL_EXPORT ZELSHMOrderProcessFactory : public ZELSHM_ForAllFactory
{
public:
  // Needs no input feature: the process is made in the container alone.
  explicit ZELSHMOrderProcessFactory(const ZELIContainer_var& features) : container(features) {}
  HRESULT CreateSHMOrderProcess(ZELISpecObject_var& process);

private:
  const ZELIContainer_var container;
};
