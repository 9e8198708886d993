// Places the vertices of a model. SKIN: the model's bones move them first.
in vec3 vertexPosition;
in vec2 vertexTexCoord;              // texture coordinates; without a texture: x glow (negative: running water), y sway
in vec2 vertexTexCoord2;             // x: the sway, in meshes that are generated while the game runs
in vec3 vertexNormal;
in vec4 vertexColor;
layout(location = 10) in mat4 place;
uniform mat4 viewProjection;
uniform float _Ahead;                // above 0: the model is drawn in front of everything with a smaller value
out vec3 world;
out vec3 normal;
out vec2 uv;
out vec4 paint;
flat out vec3 foot;                  // where the whole model stands
#ifdef SKIN
in vec4 vertexBoneIds;
in vec4 vertexBoneWeights;
uniform mat4 bones[18];              // the number of bones in the cats' skeleton
#endif
#ifdef LAND
uniform vec4 _PaintArea;             // left, back, width and depth of the land's picture in the model's own units
out vec2 land;
#endif

void main() {
    vec4 p = vec4(vertexPosition, 1.0);
    vec3 n = vertexNormal;
    uv = vertexTexCoord;
    paint = vertexColor;
#ifdef LAND
    land = (vertexPosition.xz - _PaintArea.xy) / _PaintArea.zw;
#endif
#ifdef SKIN
    ivec4 b = ivec4(vertexBoneIds);
    vec4 w = vertexBoneWeights;
    mat4 m = bones[b.x] * w.x + bones[b.y] * w.y + bones[b.z] * w.z + bones[b.w] * w.w;
    p = m * p;
    n = mat3(m) * n;
#endif
    foot = place[3].xyz;
#ifdef EYES
    p.y *= smoothstep(0.03, 0.16, abs(mod(time, 4.3) - 2.0));                           // the eyes blink
#endif
    vec4 q = place * p;
#ifndef TEXTURED
    vec2 phase = _SwayTimer.x < 0.0 ? time * vec2(1.7, 1.3) : _SwayTimer.xy * 3.14159;
    float sway = uv.y + vertexTexCoord2.x;
    q.xz += sway * 0.05 * _WindStrength.xz * vec2(sin(phase.x + q.x * 0.9 + q.z * 0.5), cos(phase.y + q.z * 0.8));
#endif
    world = q.xyz;
    normal = mat3(place) * n;
    gl_Position = viewProjection * q;
    gl_Position.z = mix(gl_Position.z, -gl_Position.w, _Ahead);
}
