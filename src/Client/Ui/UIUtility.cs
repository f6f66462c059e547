namespace Quorlane.Client.Ui;

/// <summary>How screens find the parts of their layouts, bind buttons and mark values that rise or fall.</summary>
public static class UIUtility
{
    // They stand on dark ground and are read there; on paper the theme's "good" and "bad" are.
    public const string PARAM_STAT_COLOR_TAG = PARAM_UP_COLOR_TAG;
    public const string PARAM_UP_COLOR_TAG = "#45F8FFFF";
    public const string PARAM_DOWN_COLOR_TAG = "#FF7A6EFF";
    public const string PARAM_METAL_UP_COLOR_TAG = "#45F8FFCC";
    public const string PARAM_EVEN_COLOR_TAG = "#708CA0FF";
    public const string PARAM_DEF_COLOR_TAG = "#FFFFFFFF";
    public const string PARAM_ITEM_UP_COLOR_TAG = "#00FFFFFF";
    public const string PARAM_ITEM_DOWN_COLOR_TAG = "#FF0000FF";

    const string PARENTOBJ_ERROR = "ParentObj null Obj Error", OBJ_ERROR = "Find Null Obj Error", GETCOMPONENT_ERROR = " lacks the component ";

    /// <summary>The first descendant of that name, depth first, inactive ones included.</summary>
    public static SceneObject? FindRecursive(SceneObject obj, string name) => obj.Find(name);
    public static T? FindRecursive<T>(SceneObject obj, string name) where T : class => obj.Find(name)?.Get<T>();

    /// <summary>The same, and tells the log when something is missing.</summary>
    public static SceneObject? SafeFindRecursive(SceneObject? parentObj, string objectName)
    {
        var found = parentObj?.Find(objectName);
        DebugSystem.EngineAssert(found != null, parentObj == null ? PARENTOBJ_ERROR : objectName + OBJ_ERROR);
        return found;
    }

    public static T? SafeGetComponent<T>(SceneObject? obj) where T : class
    {
        var found = obj?.Get<T>();
        DebugSystem.EngineAssert(found != null, obj == null ? PARENTOBJ_ERROR : obj.Name + GETCOMPONENT_ERROR + typeof(T).Name);
        return found;
    }

    public static T? FindRecursiveSafeGetComponent<T>(SceneObject? parentObj, string objectName) where T : class =>
        SafeGetComponent<T>(SafeFindRecursive(parentObj, objectName));

    /// <summary>The component that the object has, or a new one.</summary>
    public static T? SetComponent<T>(SceneObject? obj) where T : Component, new()
    {
        DebugSystem.EngineAssert(obj != null, "SetComponentFind Null Obj Error");
        return obj?.GetOrAdd<T>();
    }

    /// <summary>The T of each direct child that has one.</summary>
    public static T[] GetComponentsInChildrenWithoutchildren<T>(SceneObject self) where T : class =>
        [.. self.Children.Select(child => child.Get<T>()).OfType<T>()];

    public static T[] GetComponentsInChildrenWithoutchildren<T>(Component self) where T : class => GetComponentsInChildrenWithoutchildren<T>(self.Object);
    public static SceneObject[] GatSceneObjectsInChildren(SceneObject obj, bool includeInactive) => [.. obj.Tree(includeInactive)];
    public static SceneObject FindRootParent(SceneObject obj) => obj.Root;

    /// <summary>Puts the names on the way up from an object before a path.</summary>
    public static SceneObject FindRootParentPathName(SceneObject obj, ref string pathName)
    {
        pathName = pathName == "" ? obj.Path : $"{obj.Path}/{pathName}";
        return obj.Root;
    }

    /// <summary>Makes the action the only one that code has bound to the event, so that binding twice never calls twice.</summary>
    public static UiEvent? SetEventListener(UiEvent? @event, Action? action)
    {
        DebugSystem.EngineAssert(@event != null && action != null, "SetEventListener needs an event and an action.");
        if (@event == null || action == null) return null;
        @event.ClearListeners();
        @event.Add(action);
        return @event;
    }

    /// <summary>How a name is read, where that must be told: kana tell it themselves.</summary>
    public static string GetReading(string name, string kana) => name.Any(letter => letter is '々' or >= '\u3400' and <= '\u9fff') ? kana : "";

    /// <summary>What follows the colon in a name like "Dungeon:12".</summary>
    public static string GetStringId(SceneObject obj) => obj.Name[(obj.Name.IndexOf(':') + 1)..];
    public static int GetId(SceneObject obj) => int.Parse(GetStringId(obj));

    /// <param name="subVal">How much the value changes.</param>
    /// <param name="isNormalColor">An unchanged value is not dimmed.</param>
    public static Color GetParamUpDownColor(int subVal, bool isStatusValue, bool isNormalColor) =>
        Color.Parse(subVal > 0 ? PARAM_UP_COLOR_TAG : subVal < 0 ? PARAM_DOWN_COLOR_TAG : isNormalColor ? PARAM_DEF_COLOR_TAG : PARAM_EVEN_COLOR_TAG);

    /// <param name="mainVal">The value now.</param>
    /// <param name="subVal">The value after the change.</param>
    public static Color GetParamUpDownColor(int mainVal, int subVal, bool isStatusValue, bool isNormalColor) =>
        GetParamUpDownColor(subVal.CompareTo(mainVal), isStatusValue, isNormalColor);

    /// <summary>For values on a metal plate.</summary>
    public static Color GetMetalParamUpDownColor(int subVal) =>
        Color.Parse(subVal > 0 ? PARAM_METAL_UP_COLOR_TAG : subVal < 0 ? PARAM_DOWN_COLOR_TAG : PARAM_DEF_COLOR_TAG);

    public static Color GetMetalParamUpDownColor(int mainVal, int subVal) => GetMetalParamUpDownColor(subVal.CompareTo(mainVal));
    public static Color GetParamDefColor() => Color.Parse(PARAM_DEF_COLOR_TAG);

    /// <summary>Writes "have/need", with what one has in the colour of a fall while it is too little.</summary>
    public static Label SetFractionText(int intmolecule, int denominator, Label temp)
    {
        temp.Text = $"<color={(intmolecule < denominator ? PARAM_DOWN_COLOR_TAG : PARAM_UP_COLOR_TAG)}>{intmolecule}</color>/{denominator}";
        return temp;
    }

    /// <summary>A badge's count, capped at a number.</summary>
    public static XString.TagedString GetBatchText(int batchNum, int maxNum) => batchNum < maxNum
        ? new XString.ID(MESSAGE_MD_COMMON.NOTICE_BATCH_NUM).Get(("num", batchNum))
        : new XString.ID(MESSAGE_MD_COMMON.NOTICE_BATCH_NUM_OVER).Get(("num", maxNum));

    /// <summary>The same from the texts that are there before the game has started.</summary>
    public static string GetBatchTextBootStrap(int batchNum, int maxNum) => batchNum < maxNum
        ? Words.Of(MESSAGE_MD_BOOTSTRAP.NOTICE_BATCH_NUM, ("num", batchNum))
        : Words.Of(MESSAGE_MD_BOOTSTRAP.NOTICE_BATCH_NUM_OVER, ("num", maxNum));

    /// <summary>Bit n of a word, n counted modulo 32.</summary>
    public static bool GetBit(int n, int data) => (data >> n & 1) != 0;
}
