using System.Reflection;
using MoonSharp.Interpreter;
using MoonSharp.Interpreter.Interop;

namespace Quorlane.Engine;

/// <summary>Makes a C# type usable in scripts, which see its public members. Of several overloads, the first one that fits is called.</summary>
sealed class LuaClass : IUserDataDescriptor
{
    static readonly Dictionary<Type, LuaClass> known = [];

    readonly Dictionary<string, DynValue> methods = [];

    LuaClass(Type type)
    {
        Type = type;
        var groups = type.GetMethods(BindingFlags.Public | BindingFlags.Instance)
            .Where(method => method.DeclaringType!.Assembly != typeof(object).Assembly && !method.IsSpecialName && !method.IsGenericMethod)
            .GroupBy(method => method.Name);
        foreach (var overloads in groups)
            methods[overloads.Key] = CreateFunction(overloads.Key, [.. overloads], (method, self, arguments) => method.Invoke(self, arguments));
    }

    public string Name => Type.Name;
    public Type Type { get; }

    public static LuaClass Of(Type type) => known.TryGetValue(type, out var found) ? found : known[type] = new(type);

    /// <summary>Returns what scripts find under the name of the type: a function that creates an object, or the members of an enum.</summary>
    public DynValue GlobalValue(Script script)
    {
        if (!Type.IsEnum)
            return CreateFunction(Name, Type.GetConstructors(), (constructor, _, arguments) => ((ConstructorInfo)constructor).Invoke(arguments), hasSelf: false);
        var members = new Table(script);
        foreach (object member in Enum.GetValues(Type)) members[member.ToString()!] = ToScriptValue(member);
        return DynValue.NewTable(members);
    }

    /// <summary>Converts a C# value into a value for scripts.</summary>
    public static DynValue ToScriptValue(object? value) => value switch
    {
        null => DynValue.Nil,
        DynValue ready => ready,
        bool truth => DynValue.NewBoolean(truth),
        string text => DynValue.NewString(text),
        sbyte or byte or short or ushort or int or uint or long or ulong or float or double => DynValue.NewNumber(Convert.ToDouble(value)),
        LuaFunction function => function.Value,
        _ => UserData.Create(value, Of(value.GetType())),
    };

    /// <summary>Converts a value of a script into a C# value, for code that knows nothing of scripts.</summary>
    public static object? ToPlainValue(DynValue value) => value.Type switch
    {
        DataType.Boolean => value.Boolean,
        DataType.Number => value.Number,
        DataType.String => value.String,
        DataType.UserData => value.UserData.Object,
        DataType.Tuple => ToPlainValue(value.Tuple[0]),
        _ => null,
    };

    /// <summary>Returns a function for scripts that calls the first overload whose parameters fit the arguments.</summary>
    /// <param name="hasSelf">Whether the function is called on an object, which scripts pass as the first argument.</param>
    static DynValue CreateFunction(string name, MethodBase[] overloads, Func<MethodBase, object?, object?[], object?> invoke, bool hasSelf = true)
    {
        var parameters = Array.ConvertAll(overloads, method => method.GetParameters());
        return DynValue.NewCallback((_, given) =>
        {
            int firstArgument = hasSelf ? 1 : 0;
            object? self = null;
            if (hasSelf) self = given[0].UserData?.Object ?? throw new ScriptRuntimeException($"call {name} with a colon, as in object:{name}()");
            for (int i = 0; i < overloads.Length; i++)
                if (ConvertArguments(given, firstArgument, parameters[i]) is { } arguments) return Call(name, () => invoke(overloads[i], self, arguments));
            throw NoMatch(name);
        });
    }

    static DynValue Call(string name, Func<object?> method)
    {
        // Do not count the memory that the game allocates in this call for the script.
        try { return ToScriptValue(LuaWorker.RunUnlimited(method)); }
        catch (TargetInvocationException error) { throw new ScriptRuntimeException($"{name}: {error.InnerException!.Message}"); }
    }

    static ScriptRuntimeException NoMatch(string name) => new($"No matched override function {name} to call");

    /// <summary>Returns the arguments of a call as C# values for the given parameters; null if they do not fit.</summary>
    /// <param name="firstArgument">The index of the first argument that belongs to a parameter.</param>
    static object?[]? ConvertArguments(CallbackArguments given, int firstArgument, ParameterInfo[] parameters)
    {
        bool hasTooManyArguments = given.Count - firstArgument > parameters.Length;
        if (hasTooManyArguments) return null;
        var arguments = new object?[parameters.Length];
        for (int i = 0; i < parameters.Length; i++)
        {
            bool isMissing = firstArgument + i >= given.Count;
            if (isMissing)
            {
                if (!parameters[i].HasDefaultValue) return null;
                arguments[i] = parameters[i].DefaultValue;
            }
            else if (!TryConvert(given[firstArgument + i], parameters[i].ParameterType, out arguments[i])) return null;
        }
        return arguments;
    }

    /// <summary>Converts a value of a script into the given C# type. Returns false if this is not possible.</summary>
    static bool TryConvert(DynValue value, Type type, out object? converted)
    {
        converted = value.Type switch
        {
            DataType.Number when type.IsPrimitive && type != typeof(bool) => Number(value.Number, type),
            DataType.String when type == typeof(string) => value.String,
            DataType.Boolean when type == typeof(bool) => value.Boolean,
            DataType.UserData when type.IsInstanceOfType(value.UserData.Object) => value.UserData.Object,
            _ => null,
        };
        // A null result is only right if the script has passed nil for a type that allows null.
        return converted != null || (value.IsNil() && !type.IsValueType);
    }

    /// <summary>Returns the number as a value of the given type; null if it is too large for the type.</summary>
    static object? Number(double value, Type type)
    {
        bool hasDecimals = type == typeof(float) || type == typeof(double);
        try { return Convert.ChangeType(hasDecimals ? value : Math.Truncate(value), type); }
        catch (OverflowException) { return null; }
    }

    DynValue? IUserDataDescriptor.Index(Script script, object self, DynValue index, bool isDirectIndexing)
    {
        if (methods.TryGetValue(index.String ?? "", out var method)) return method;
        return Member(index) switch
        {
            FieldInfo field => ToScriptValue(field.GetValue(self)),
            PropertyInfo property => ToScriptValue(property.GetValue(self)),
            _ => null,
        };
    }

    bool IUserDataDescriptor.SetIndex(Script script, object self, DynValue index, DynValue value, bool isDirectIndexing)
    {
        switch (Member(index))
        {
            case FieldInfo { IsInitOnly: false } field when TryConvert(value, field.FieldType, out object? taken):
                field.SetValue(self, taken);
                return true;
            case PropertyInfo { SetMethod.IsPublic: true } property when TryConvert(value, property.PropertyType, out object? taken):
                property.SetValue(self, taken);
                return true;
            default:
                return false;
        }
    }

    MemberInfo? Member(DynValue index) => index.String is { } name
        ? Type.GetField(name) as MemberInfo ?? Type.GetProperty(name, BindingFlags.Public | BindingFlags.Instance)
        : null;

    string IUserDataDescriptor.AsString(object self) => self.ToString()!;
    DynValue? IUserDataDescriptor.MetaIndex(Script script, object self, string name) => null;
    bool IUserDataDescriptor.IsTypeCompatible(Type type, object self) => type.IsInstanceOfType(self);
}
