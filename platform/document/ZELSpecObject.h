#pragma once
#include "document/ZELSpecAttrKey.h"
#include "object-modeler/ZELIContainer.h"
#include "object-modeler/ZELObject.h"
#include <map>
#include <variant>

ZEL_DECLARE(ZELGeometry)
ZEL_DECLARE(ZELFeatCont)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELINewDescendants)
ZEL_DECLARE(ZELIDescendants)
ZEL_DECLARE(ZELSpecObject)

// Whether an attribute is made from the linked object or value, or makes it. A neutral one puts nothing out of date.
enum class ZELAttrInOut { Neutral = 0, In = 1, Out = 2 };

struct ZELAttrKind
{
  enum : int { Integer = 1, Double = 2, Boolean = 3, String = 4, Link = 23, List = 25 };
};

// An object of a part document: a feature, its extensions and results, a sketch, a parameter, a reference, the part itself.
class ZEL_EXPORT ZELISpecObject : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecObject)
public:
  virtual ZELIContainer_var GetFeatContainer() { return {}; }
  virtual ZELISpecObject_var GetFather() { return {}; }                // the aggregating object, null at the top
  virtual ZELISpecObject_var GetExtendedFeature() { return {}; }       // null when this is no extension

  virtual const ZELUnicodeString& GetLateType() const;
  virtual bool IsOfLateType(std::string_view) const { return false; }

  // Marks the object, and with 1 all below it, to be built again, with everything that depends on it.
  virtual void SetToBeUpdated(int withChildren = 0) {}
  virtual int IsUpToDate() { return 1; }

  // Throws the object's update error when its own build failed.
  virtual HRESULT Update(ZELISpecObject_var* failed = nullptr) { return E_NOTIMPL; }

  // Geometry of the object's result: "ZELBody" gives the one body, "ZELGeometry" its faces, or its edges when it has none.
  // The list is new, the caller deletes it.
  virtual ZELListPtrZELGeometry* ListGeometry(const char* className);

  // Deletes the child through its life cycle.
  virtual HRESULT RemoveChild(const ZELISpecObject_var& child, int option = 0) { return E_NOTIMPL; }
};

// The attributes of an object. Index 0 is the single value, 1 to n are the places of a list.
//
// An attribute starts unvalued, and then reads as null, 0, false or empty; so does a place outside the list. Writing an equal value
// is no change. Writing a connected attribute does nothing. A write that is refused says why and changes nothing.
class ZEL_EXPORT ZELISpecAttrAccess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecAttrAccess)
public:
  virtual ZELISpecAttrKey* GetAttrKey(const ZELUnicodeString& name) { return nullptr; }
  virtual void ListAttrKeys(ZELListPtrZELISpecAttrKey& keys) {}        // all attributes, in their order
  virtual int GetKind(ZELIn<ZELISpecAttrKey>) { return 0; }            // `ZELAttrKind`, 0 when missing
  virtual int GetItemKind(ZELIn<ZELISpecAttrKey>) { return 0; }        // of a list what its places hold, else the same
  virtual ZELAttrInOut GetDirection(ZELIn<ZELISpecAttrKey>) { return ZELAttrInOut::Neutral; }

  virtual int IsValuated(ZELIn<ZELISpecAttrKey>) { return 0; }
  virtual ZELISpecObject_var GetSpecObject(ZELIn<ZELISpecAttrKey>, int index = 0) { return {}; }
  virtual int GetInteger(ZELIn<ZELISpecAttrKey>, int index = 0) { return 0; }
  virtual double GetDouble(ZELIn<ZELISpecAttrKey>, int index = 0) { return 0; }
  virtual bool GetBoolean(ZELIn<ZELISpecAttrKey>, int index = 0) { return false; }
  virtual ZELUnicodeString GetString(ZELIn<ZELISpecAttrKey>, int index = 0) { return {}; }

  // Index 0 sets a single value (a null object unsets it) and appends to a list; 1 to n replace that place. The options are not
  // used. An object that already depends on this one is refused as its input.
  virtual HRESULT SetSpecObject(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var&, int index = 0, int options = 0) { return E_NOTIMPL; }
  virtual HRESULT SetInteger(ZELIn<ZELISpecAttrKey>, int, int index = 0, int options = 0) { return E_NOTIMPL; }
  virtual HRESULT SetDouble(ZELIn<ZELISpecAttrKey>, double, int index = 0, int options = 0) { return E_NOTIMPL; }
  virtual HRESULT SetBoolean(ZELIn<ZELISpecAttrKey>, bool, int index = 0, int options = 0) { return E_NOTIMPL; }
  virtual HRESULT SetString(ZELIn<ZELISpecAttrKey>, const ZELUnicodeString&, int index = 0, int options = 0) { return E_NOTIMPL; }

  virtual int GetListSize(ZELIn<ZELISpecAttrKey>) { return 0; }
  virtual HRESULT Unset(ZELIn<ZELISpecAttrKey>) { return E_NOTIMPL; }
  virtual HRESULT RemoveValue(ZELIn<ZELISpecAttrKey>, int index) { return E_NOTIMPL; }
  virtual HRESULT RemoveValue(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var& first) { return E_NOTIMPL; }

  // Adds an attribute to this object alone; nothing happens when it exists.
  virtual HRESULT AddAttribute(const ZELUnicodeString& name, int kind, int itemKind = 0,
                               ZELAttrInOut = ZELAttrInOut::In) { return E_NOTIMPL; }

  // Lets the attribute read as that of another object; a null other disconnects it.
  virtual HRESULT Connect(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var& other, ZELIn<ZELISpecAttrKey> otherKey, int options = 0) { return E_NOTIMPL; }
  virtual HRESULT GetConnection(ZELIn<ZELISpecAttrKey>, ZELISpecObject_var& other, ZELISpecAttrKey*& otherKey) { return E_NOTIMPL; }

  // The boolean parameter "Activity" or null. Setting it makes it a child and an input.
  virtual ZELISpecObject_var GetActivityParameter() { return {}; }
  virtual HRESULT SetActivityParameter(const ZELISpecObject_var&) { return E_NOTIMPL; }
};

// The direct children, in order. To append the child of another father moves it; to remove one only detaches it.
class ZEL_EXPORT ZELINewDescendants : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELINewDescendants)
public:
  virtual HRESULT Append(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT Remove(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual int IsDescendant(const ZELISpecObject_var&) { return 0; }
  virtual void GetDescendants(const char* interfaceName, ZELListValZELISpecObject_var&) {}
};

// The same children, and all below them.
class ZEL_EXPORT ZELIDescendants : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIDescendants)
public:
  virtual HRESULT Append(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT Remove(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual int GetChildCount() { return 0; }
  virtual HRESULT GetChild(int position, ZELISpecObject_var&) { return E_NOTIMPL; }      // from 1
  virtual void GetAllChildren(const char* interfaceName, ZELListValZELISpecObject_var&) {}     // a father before its children
};

// The object itself. Its container owns it; once removed it reads as empty and refuses writes, and a handle on it stays valid.
//
// A class that keeps data outside its attributes calls `SetToBeUpdated` after each change of them.
class ZEL_EXPORT ZELSpecObject : public ZELObject, public virtual ZELISpecObject, public virtual ZELISpecAttrAccess,
                                 public virtual ZELINewDescendants, public virtual ZELIDescendants
{
  ZEL_INTERFACE(ZELSpecObject)
public:
  // Gets late type and attributes of the start-up; the container holds it.
  ZELSpecObject(const ZELIContainer_var& container, const ZELISpecObject_var& startUp);
  ~ZELSpecObject() override;

  int GetNumber() const { return number; }                 // among the objects of its type: the first wall has 1

  ZELIContainer_var GetFeatContainer() override;
  ZELISpecObject_var GetFather() override;
  ZELISpecObject_var GetExtendedFeature() override;
  const ZELUnicodeString& GetLateType() const override { return ZELObject::GetLateType(); }
  bool IsOfLateType(std::string_view type) const override { return ZELObject::IsOfLateType(type); }
  void SetToBeUpdated(int withChildren = 0) override;
  int IsUpToDate() override;
  HRESULT Update(ZELISpecObject_var* failed = nullptr) override;
  ZELListPtrZELGeometry* ListGeometry(const char* className) override;
  HRESULT RemoveChild(const ZELISpecObject_var& child, int option = 0) override;

  ZELISpecAttrKey* GetAttrKey(const ZELUnicodeString& name) override;
  void ListAttrKeys(ZELListPtrZELISpecAttrKey&) override;
  int GetKind(ZELIn<ZELISpecAttrKey>) override;
  int GetItemKind(ZELIn<ZELISpecAttrKey>) override;
  ZELAttrInOut GetDirection(ZELIn<ZELISpecAttrKey>) override;
  int IsValuated(ZELIn<ZELISpecAttrKey>) override;
  ZELISpecObject_var GetSpecObject(ZELIn<ZELISpecAttrKey>, int index = 0) override;
  int GetInteger(ZELIn<ZELISpecAttrKey>, int index = 0) override;
  double GetDouble(ZELIn<ZELISpecAttrKey>, int index = 0) override;
  bool GetBoolean(ZELIn<ZELISpecAttrKey>, int index = 0) override;
  ZELUnicodeString GetString(ZELIn<ZELISpecAttrKey>, int index = 0) override;
  HRESULT SetSpecObject(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var&, int index = 0, int options = 0) override;
  HRESULT SetInteger(ZELIn<ZELISpecAttrKey>, int, int index = 0, int options = 0) override;
  HRESULT SetDouble(ZELIn<ZELISpecAttrKey>, double, int index = 0, int options = 0) override;
  HRESULT SetBoolean(ZELIn<ZELISpecAttrKey>, bool, int index = 0, int options = 0) override;
  HRESULT SetString(ZELIn<ZELISpecAttrKey>, const ZELUnicodeString&, int index = 0, int options = 0) override;
  int GetListSize(ZELIn<ZELISpecAttrKey>) override;
  HRESULT Unset(ZELIn<ZELISpecAttrKey>) override;
  HRESULT RemoveValue(ZELIn<ZELISpecAttrKey>, int index) override;
  HRESULT RemoveValue(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var& first) override;
  HRESULT AddAttribute(const ZELUnicodeString& name, int kind, int itemKind = 0, ZELAttrInOut = ZELAttrInOut::In) override;
  HRESULT Connect(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var& other, ZELIn<ZELISpecAttrKey> otherKey, int options = 0) override;
  HRESULT GetConnection(ZELIn<ZELISpecAttrKey>, ZELISpecObject_var& other, ZELISpecAttrKey*& otherKey) override;
  ZELISpecObject_var GetActivityParameter() override;
  HRESULT SetActivityParameter(const ZELISpecObject_var&) override;

  HRESULT Append(const ZELISpecObject_var&) override;
  HRESULT Remove(const ZELISpecObject_var&) override;
  int IsDescendant(const ZELISpecObject_var&) override;
  void GetDescendants(const char* interfaceName, ZELListValZELISpecObject_var&) override;
  int GetChildCount() override;
  HRESULT GetChild(int position, ZELISpecObject_var&) override;
  void GetAllChildren(const char* interfaceName, ZELListValZELISpecObject_var&) override;

  // Makes or moves a child to the place right behind the given one, the first place when that is null.
  HRESULT InsertChild(const ZELISpecObject_var& child, const ZELISpecObject_var& after);

  void GetExtensions(ZELListValZELISpecObject_var&);       // in order of creation: folded, flat

  // Removes the object for good, with its children and extensions. Users' deletions go through the object's `LifeCycleObject`.
  void Delete();

  // For the update engine, with `ZELSpecUpdate` below. A feature, its extensions and what these own (their results) are one node:
  // they go out of date and are built together, and each of them answers for the node.
  ZELISpecObject_var GetNode();                            // the feature; any other object itself
  ZELISpecObject_var GetGenerator();                       // the feature whose tool of generated features holds the node, else null
  void GetInputs(ZELListValZELISpecObject_var& nodes);     // what must be up to date before the node is built
  bool IsInUpdate();

  // For the tool, which may bring its features into any order: sets the single link without asking who depends on whom.
  void SetInputResult(ZELIn<ZELISpecAttrKey>, const ZELISpecObject_var& result);

protected:
  explicit ZELSpecObject(std::string_view lateType);       // a start-up: it belongs to no document

  virtual void OnRemoved() {}                              // the object still has its attributes and children
  virtual void OnChildrenChanged() {}
  virtual bool Needs(const ZELISpecObject_var& linked) const { return true; }  // a link that is not needed neither marks nor updates

private:
  friend class ZELFeatCont;
  friend class ZELSpecCatalogue;
  friend class ZELSpecUpdate;

  using Value = std::variant<std::monostate, int, double, bool, ZELUnicodeString, ZELSpecObject*>;

  struct Attribute
  {
    ZELISpecAttrKey* key;
    int kind, itemKind;                                    // the same unless it is a list
    ZELAttrInOut direction;
    bool isExtended = false;                               // reads as the extended feature
    std::vector<Value> values = {};                        // a null place of a list is without a value
    ZELSpecObject* followed = nullptr;                     // a connected attribute reads as that of this object
    ZELISpecAttrKey* followedKey = nullptr;
  };

  // What another object has to do with this one.
  struct Tie
  {
    int holds = 0;                                         // its values that are this object, and its connections to this object
    int depends = 0;                                       // links and connections by which it depends on this object
  };

  static ZELSpecObject* Of(const ZELISpecObject_var&);
  ZELISpecObject_var Self() { return ZELISpecObject_var(this); }

  // Tree.
  void Extend(ZELSpecObject& feature);
  ZELSpecObject* Owner() const { return extendedFeature ? extendedFeature : father; }
  std::vector<ZELSpecObject*> Subtree();                   // all below, a father before its children
  void ChildrenChanged();
  void BeginRemoval();
  ZELSpecObject* NextToRemove() const;
  void Leave();

  // Attributes.
  Attribute* Find(const ZELISpecAttrKey*);
  const Attribute* Read(const ZELISpecAttrKey*);           // through connections
  template <class T> T Get(const ZELISpecAttrKey*, int index);
  HRESULT Write(ZELISpecAttrKey*, int kind, const Value&, int index);
  void Assign(Attribute&, std::size_t position, const Value&);
  void Clear(Attribute&);
  void Follow(Attribute&, ZELSpecObject* other, ZELISpecAttrKey* otherKey);
  void GiveUp(ZELSpecObject& removed);
  void CountTie(const Attribute&, const Value&, int by);
  void CountTie(ZELSpecObject& other, int holds, int depends);

  // The object cannot do what is asked; the reason names it.
  HRESULT Refuse(const char* key, std::vector<ZELUnicodeString> parameters);
  HRESULT RefuseKey(const ZELISpecAttrKey*);
  HRESULT RefusePlace(const Attribute&, int index);
  HRESULT RefuseCycle(ZELSpecObject& linked);

  // What is out of date. These work on the whole node.
  ZELSpecObject* Node()
  {
    if (extendedFeature) return extendedFeature;
    return father && father->extendedFeature ? father->extendedFeature : this;
  }
  ZELSpecObject* Generator();
  template <class Action> void ForParts(const Action&);    // the feature, its extensions, and their children
  void AppendDependents(std::vector<ZELSpecObject*>&);
  void AppendInputs(std::vector<ZELSpecObject*>&);
  bool DependsOn(ZELSpecObject& user);
  bool IsBuilding();
  void Mark();                                             // with everything that depends on it
  void Changed();                                          // marks, unless the node itself is being built
  void Changed(const Attribute&);

  // What a walk over thousands of objects reads comes first, close together.
  ZELFeatCont* container = nullptr;                        // null for a start-up and once removed
  ZELSpecObject* father = nullptr;
  ZELSpecObject* extendedFeature = nullptr;
  unsigned reached = 0;                                    // the container's round when a change last came by
  bool outOfDate = true, inUpdate = false, isRemoving = false;
  bool holdsGenerated = false;                             // is the tool of generated features of its father
  std::vector<ZELSpecObject*> extensions;
  std::map<ZELSpecObject*, Tie> ties;
  std::vector<ZELSpecObject*> children;
  std::vector<Attribute> attributes;
  int identifier = 0;                                      // never used again
  int number = 0;

public:
  ZELUnicodeString name;                                   // given by the user; a change puts nothing out of date
};

// Lives as long as the update engine works on a node. Meanwhile the node is in update, and what it writes on itself marks nobody;
// afterwards it is up to date, whether its build failed or not.
class ZEL_EXPORT ZELSpecUpdate
{
public:
  explicit ZELSpecUpdate(const ZELISpecObject_var&);
  ~ZELSpecUpdate();
  ZELSpecUpdate(const ZELSpecUpdate&) = delete;
  ZELSpecUpdate& operator=(const ZELSpecUpdate&) = delete;

private:
  ZELSpecObject_var node;
  ZELFeatCont_var container;
  ZELSpecObject* outer;                                    // what was in update when this began
};
